#pragma once

#include <array>

#include "online/leaderboards/GameModeLeaderboard.h"

namespace game {

class StoryModeLeaderboard : public GameModeLeaderboard {
    GameMode gameMode() const override { return GameMode::StoryMode; }
};
class FreePlayLeaderboard : public GameModeLeaderboard {
    GameMode gameMode() const override { return GameMode::FreePlay; }
};
class NoteUpFreePlayLeaderboard : public GameModeLeaderboard {
    GameMode gameMode() const override { return GameMode::FreePlayNoteUp; }
};
class SkylaneFreePlayLeaderboard : public GameModeLeaderboard {
    GameMode gameMode() const override { return GameMode::SkylaneFreePlay; }
};

// Stands for the modes that have none: nobody is on it, and scores go nowhere, without any callback.
class EmptyLeaderboard : public IGameModeLeaderboard {
public:
    GameMode gameMode() const override { return GameMode::FreePlay; }
    Players GetTopPlayers() const override { return {}; }
    void LoadTopPlayers(OnPlayers onSuccess, Action) override { onSuccess({}); }
    void PostScore(int, OnPlayers, Action) override {}
};

// The leaderboards of all modes, which last for the whole run.
class GameModeLeaderboardRegistry {
public:
    static GameModeLeaderboardRegistry& Instance();

    GameModeLeaderboardRegistry();

    Shared<IGameModeLeaderboard> GetLeaderboard(GameMode mode) const;  // an EmptyLeaderboard for a mode without one

private:
    std::array<Shared<IGameModeLeaderboard>, 4> leaderboards_;
};

}  // namespace game
