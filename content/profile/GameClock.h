#pragma once

#include "core/Game.h"
#include "engine/base/Date.h"
#include "engine/time/Routine.h"

namespace game {

// The date that daily things go by.
class GameClock {
public:
    static Date Now();        // where the player is
    static Until Tomorrow();  // for a routine to wait for: the game may lie open over midnight

    // For the makers of the game. Now() goes on from there, also in later runs, as long as the game is in development.
    static void SetDebugTime(const Date& date);
    static void ResetDebugTime();
};

}  // namespace game
