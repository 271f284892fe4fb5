/*
 * Gives the local date, shifted in development by an offset that is kept in PlayerSaveData, so
 * that daily things can be tried out without touching the device clock. The offset is a difference
 * in ticks, so the shifted time goes on running.
 */
#include "content/profile/GameClock.h"

#include <charconv>

#include "content/profile/PlayerSaveData.h"
#include "engine/services/Application.h"

namespace game {
namespace {

constexpr std::int64_t ticksPerSecond = 10'000'000;

// Empty text leaves ticks at 0, which means no shift. An hour ahead is stored as 36,000,000,000
// ticks and comes back as 3,600 seconds.
std::int64_t DebugOffset() {
    const std::string text = PlayerSaveData::GetDebugOffsetTime();
    std::int64_t ticks = 0;
    std::from_chars(text.data(), text.data() + text.size(), ticks);
    return ticks / ticksPerSecond;
}

}  // namespace

Date GameClock::Now() { return Application::IsInDevelopment() ? Date::Now().After(DebugOffset()) : Date::Now(); }

Until GameClock::Tomorrow() {
    // The day is taken once, when Tomorrow is called, and compared with a fresh one at each check.
    // Any other day ends the wait, also an earlier one after the clock was set back.
    return Until([today = Now().Midnight()] { return Now().Midnight() != today; });
}

void GameClock::SetDebugTime(const Date& date) {
    // Measured from the real clock, not from Now(), so a second call replaces the first shift
    // instead of adding to it.
    PlayerSaveData::SetDebugOffsetTime(std::to_string(date.SecondsSince(Date::Now()) * ticksPerSecond));
}

void GameClock::ResetDebugTime() { PlayerSaveData::SetDebugOffsetTime(""); }

}  // namespace game
