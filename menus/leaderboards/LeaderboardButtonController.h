#pragma once

#include "core/GameMode.h"
#include "engine/base/Color.h"
#include "engine/objects/Component.h"

namespace game {

// Opens the leaderboard of a mode.
class LeaderboardButtonController : public Component {
public:
    GameMode gameMode = GameMode::StoryMode;
    Color leaderboardBackgroundColor;

    void OnClicked();
};

}  // namespace game
