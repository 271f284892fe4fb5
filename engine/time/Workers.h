#pragma once

#include <chrono>
#include <future>
#include <memory>
#include <system_error>
#include <utility>

namespace engine {

// Runs heavy work on threads of its own while the game goes on. One core is left to the game; work that finds none free
// waits for one.
class Workers {
public:
    template <class Work>
    static auto Start(Work work) {
        const auto shared = std::make_shared<Work>(std::move(work));
        Expect();
        try {
            return std::async(std::launch::async, [shared] {
                thread_local const Core core;  // until the thread ends, when its result is there
                return (*shared)();
            });
        } catch (const std::system_error&) {  // there is no thread to be had, so the game waits
            std::packaged_task<std::invoke_result_t<Work&>()> now(std::move(*shared));
            now();
            End();
            return now.get_future();
        }
    }

    // Whether the result of `work` is there, which Start has returned.
    template <class Future>
    static bool HasFinished(const Future& work) {
        return work.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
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
    static void End();
};

}  // namespace engine
