#pragma once

#include "online/leaderboards/IGameModeLeaderboard.h"

namespace game {

// Keeps the list that the server sent last. There is no server yet: loading and posting fail.
class GameModeLeaderboard : public IGameModeLeaderboard {
public:
    Players GetTopPlayers() const override;
    void LoadTopPlayers(OnPlayers onSuccess, Action onFailure) override;
    void PostScore(int score, OnPlayers onSuccess, Action onFailure) override;

protected:
    Players cachedTopPlayers;
};

}  // namespace game
