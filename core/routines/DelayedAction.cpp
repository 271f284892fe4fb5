#include "core/routines/DelayedAction.h"

namespace game {

Routine DelayedAction::Run(float seconds, Action action) {
    co_yield Seconds(seconds);
    if (action) action();
}

}  // namespace game
