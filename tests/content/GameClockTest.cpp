#include "content/profile/GameClock.h"

#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;

TEST(GameClock, KeepsADebugTimeAsItsDistanceInTicks) {
    Game game;
    Date nextYear = GameClock::Now();
    ++nextYear.year;
    GameClock::SetDebugTime(nextYear);
    const double ticks = std::stod(Preferences::GetText("debug-offset-time"));
    EXPECT_NEAR(ticks / 10'000'000 / 86400, 365.5, 0.51);
    EXPECT_LT(GameClock::Now(), nextYear) << "it changes no clock";
    GameClock::ResetDebugTime();
    EXPECT_EQ(Preferences::GetText("debug-offset-time", "none"), "");
}
