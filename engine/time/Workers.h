#pragma once

#include <future>
#include <utility>

namespace engine {

// Heavy work beside the running game, on all cores but the one that the game keeps.
class Workers {
public:
    template <class Work>
    static auto Start(Work work) {
        Expect();
        return std::async(std::launch::async, [work = std::move(work)] {
            const Core core;
            return work();
        });
    }

    // Whether something was started and has not ended. A scene that loads in the background comes when nothing is left
    // to do for it.
    static bool AreBusy();

private:
    struct Core {  // one of them, as soon as it is free
        Core();
        ~Core();
    };
    static void Expect();
};

}  // namespace engine
