#pragma once

#include <functional>

namespace engine {

// The way back from other threads, which may touch nothing else of the engine.
class MainThread {
public:
    // Runs the action at the beginning of the next frame, after those that were posted before it. Any thread may call.
    static void Post(std::function<void()> action);

private:
    friend class Engine;
    static void RunPosted();
    static void Reset();
};

}  // namespace engine
