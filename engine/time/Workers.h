#pragma once

#include <future>
#include <utility>

namespace engine {

// Runs heavy work on threads of its own while the game goes on. One core is left to the game; work that finds none free
// waits for one.
class Workers {
public:
    template <class Work>
    static auto Start(Work work) {
        Expect();
        return std::async(std::launch::async, [work = std::move(work)] {
            thread_local const Core core;  // until the thread ends, when its result is there
            return work();
        });
    }

    // Whether any work has not ended. A scene that loads in the background is opened only after that.
    static bool AreBusy();
    static void Finish();  // waits until none is

private:
    struct Core {  // held while work runs
        Core();
        ~Core();
    };
    static void Expect();
};

}  // namespace engine
