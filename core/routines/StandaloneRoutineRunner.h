#pragma once

#include "core/Game.h"
#include "engine/time/Routine.h"

namespace game {

class StandaloneRoutineRunner {
public:
    // Runs the routine to its end on an object of its own, also when the scene changes. What it calls back has to test
    // whether its objects still exist.
    static Routine Run(Routine routine);
};

}  // namespace game
