#pragma once

#include "core/Game.h"
#include "engine/time/Routine.h"

namespace game {

class DelayedAction {
public:
    // Waits in game time, then calls the action. Whoever starts the routine decides how long it lives.
    static Routine Run(float seconds, Action action);
};

}  // namespace game
