#include "online/leaderboards/GameModeLeaderboardRegistry.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;

namespace {

TEST(GameModeLeaderboards, AreThereForFourModesAndEmptyForTheOthers) {
    const GameModeLeaderboardRegistry& registry = GameModeLeaderboardRegistry::Instance();
    for (const GameMode mode :
         {GameMode::StoryMode, GameMode::FreePlay, GameMode::FreePlayNoteUp, GameMode::SkylaneFreePlay}) {
        const auto leaderboard = registry.GetLeaderboard(mode);
        EXPECT_EQ(leaderboard->gameMode(), mode);
        EXPECT_EQ(leaderboard, registry.GetLeaderboard(mode)) << "its list is kept for all screens";
    }
    const auto none = registry.GetLeaderboard(GameMode::Challenge);
    EXPECT_NE(none, registry.GetLeaderboard(GameMode::Challenge));
    int answers = 0;
    none->LoadTopPlayers([&](const auto& players) { answers += players.empty() ? 1 : 10; }, [&] { answers += 100; });
    none->PostScore(500, {}, [&] { answers += 100; });
    EXPECT_EQ(answers, 1);
}

}  // namespace
