#include "content/profile/GameClock.h"

#include "content/profile/PlayerSaveData.h"

namespace game {

Date GameClock::Now() { return Date::Now(); }

void GameClock::SetDebugTime(const Date& date) {
    constexpr std::int64_t ticksPerSecond = 10'000'000;
    PlayerSaveData::SetDebugOffsetTime(std::to_string(date.SecondsSince(Now()) * ticksPerSecond));
}

void GameClock::ResetDebugTime() { PlayerSaveData::SetDebugOffsetTime(""); }

}  // namespace game
