#pragma once

#include "core/Game.h"
#include "engine/base/Date.h"

namespace game {

// The date that daily things go by.
class GameClock {
public:
    static Date Now();  // where the player is

    // For the makers of the game. The time is kept, but Now() doesn't follow it.
    static void SetDebugTime(const Date& date);
    static void ResetDebugTime();
};

}  // namespace game
