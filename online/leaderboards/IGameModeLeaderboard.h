#pragma once

#include <functional>
#include <vector>

#include "content/profile/GamePlayer.h"
#include "core/GameMode.h"

namespace game {

struct LeaderboardPlayer : GamePlayer {
    LeaderboardPlayer() : GamePlayer("", "", "") {}  // nobody, until the server says who

    int score = 0;
};

// The best players of one mode.
class IGameModeLeaderboard {
public:
    using Players = std::vector<LeaderboardPlayer>;
    using OnPlayers = std::function<void(const Players&)>;

    virtual ~IGameModeLeaderboard() = default;
    virtual GameMode gameMode() const = 0;

    virtual Players GetTopPlayers() const = 0;                               // those known here, the best first
    virtual void LoadTopPlayers(OnPlayers onSuccess, Action onFailure) = 0;  // at once when some are known
    // Only if the score can enter the list, and is better than the last one; else nothing is called. Callbacks may be
    // empty.
    virtual void PostScore(int score, OnPlayers onSuccess, Action onFailure) = 0;
};

}  // namespace game
