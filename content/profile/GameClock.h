#pragma once

#include "core/Game.h"
#include "engine/base/Date.h"

namespace game {

// The date that daily things go by.
class GameClock {
public:
    static Date Now();
    static void SetDebugTime(const Date& date);
    static void ResetDebugTime();
};

}  // namespace game
