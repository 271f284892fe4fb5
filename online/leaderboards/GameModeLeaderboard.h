#pragma once

#include <string>

#include "online/leaderboards/IGameModeLeaderboard.h"

namespace game {

// Keeps the list that the server sent last. Each list is asked for once a run; after that, only a posted score brings a
// new one.
class GameModeLeaderboard : public IGameModeLeaderboard {
public:
    static constexpr std::size_t MOST_PLAYERS = 100;  // whoever is behind them is not on the list

    Players GetTopPlayers() const override { return cachedTopPlayers; }
    void LoadTopPlayers(OnPlayers onSuccess, Action onFailure) override;
    void PostScore(int score, OnPlayers onSuccess, Action onFailure) override;

    int GetMinimumScoreToEnter() const;  // the score that has to be beaten
    bool CanEnter(int score) const;

protected:
    Players cachedTopPlayers;  // the best first

private:
    void Keep(const Players& players);
    std::string LastScoreKey() const;  // of the preference that holds the best score that the server has
};

}  // namespace game
