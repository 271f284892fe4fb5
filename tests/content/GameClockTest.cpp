#include "content/profile/GameClock.h"

#include "engine/services/ServiceSettings.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;

TEST(GameClock, GoesOnFromADebugTimeInDevelopmentOnly) {
    Game game;
    const Date nextYear = GameClock::Now().After(365LL * 24 * 60 * 60);
    GameClock::SetDebugTime(nextYear);
    const double ticks = std::stod(Preferences::GetText("debug-offset-time"));
    EXPECT_NEAR(ticks / 10'000'000 / 86400, 365, 0.01);
    EXPECT_LT(GameClock::Now(), nextYear) << "players can't choose their day";
    ServiceSettings::Set("application.development", "true");
    GameClock::SetDebugTime(nextYear);  // again: from the real time, not from the one before
    EXPECT_LT(GameClock::Now().SecondsSince(nextYear), 10);
    EXPECT_GE(GameClock::Now(), nextYear);
    GameClock::ResetDebugTime();
    EXPECT_LT(GameClock::Now(), nextYear);
    EXPECT_EQ(Preferences::GetText("debug-offset-time", "none"), "");
}
