#include "meta/StoryScore.h"

#include "content/LevelController.h"
#include "meta/DataTransaction.h"
#include "online/leaderboards/GameModeLeaderboardRegistry.h"

namespace game {

void PostStoryScore() {
    const LevelController& level = *LevelController::ins;
    const Shared<Song> song = level.GetCurrentSong();
    if (level.gameMode != GameMode::StoryMode || !song || song->week < 1) return;
    const auto leaderboard = GameModeLeaderboardRegistry::Instance().GetLeaderboard(GameMode::StoryMode);
    constexpr int goodTopPercent = 5;
    if (DataTransaction::Instance().topPercent > goodTopPercent && leaderboard->GetTopPlayers().empty()) return;
    leaderboard->PostScore(level.GetHighScore(level.currentScore, song->id), {}, {});
}

}  // namespace game
