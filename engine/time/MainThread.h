#pragma once

#include <functional>

namespace engine {

// How other threads hand their results to the game. Of the engine they may use only this and the Log.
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
