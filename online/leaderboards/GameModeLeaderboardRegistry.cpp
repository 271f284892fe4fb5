#include "online/leaderboards/GameModeLeaderboardRegistry.h"

#include <algorithm>

namespace game {

GameModeLeaderboardRegistry& GameModeLeaderboardRegistry::Instance() {
    static GameModeLeaderboardRegistry registry;
    return registry;
}

GameModeLeaderboardRegistry::GameModeLeaderboardRegistry()
    : leaderboards_{std::make_shared<StoryModeLeaderboard>(), std::make_shared<FreePlayLeaderboard>(),
                    std::make_shared<NoteUpFreePlayLeaderboard>(), std::make_shared<SkylaneFreePlayLeaderboard>()} {}

Shared<IGameModeLeaderboard> GameModeLeaderboardRegistry::GetLeaderboard(GameMode mode) const {
    const auto found = std::ranges::find(leaderboards_, mode, &IGameModeLeaderboard::gameMode);
    return found == leaderboards_.end() ? std::make_shared<EmptyLeaderboard>() : *found;
}

}  // namespace game
