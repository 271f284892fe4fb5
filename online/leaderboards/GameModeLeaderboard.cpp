#include "online/leaderboards/GameModeLeaderboard.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {

GameModeLeaderboard::Players GameModeLeaderboard::GetTopPlayers() const {
    Players players;
    for (const LeaderboardPlayer& player : cachedTopPlayers) {  // of equals, the first one stays before the others
        const auto place = std::ranges::upper_bound(players, player.score, std::greater(), &LeaderboardPlayer::score);
        players.insert(place, player);
    }
    return players;
}

void GameModeLeaderboard::LoadTopPlayers(OnPlayers onSuccess, Action onFailure) {
    if (!cachedTopPlayers.empty()) return onSuccess(GetTopPlayers());
    if (onFailure) onFailure();
}

void GameModeLeaderboard::PostScore(int, OnPlayers, Action onFailure) {
    if (onFailure) onFailure();
}

DESCRIBE(LeaderboardPlayer, BASE(GamePlayer) FIELDS(score))

}  // namespace game
