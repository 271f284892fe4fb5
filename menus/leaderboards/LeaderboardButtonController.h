#pragma once

#include "common/enabling/ObjectEnableCondition.h"
#include "engine/base/Math.h"

namespace game {

// Opens the leaderboard of a mode. On the card of a mode that is still closed, it stays away.
class LeaderboardButtonController : public BaseObjectEnableCondition {
public:
    GameMode gameMode = GameMode::StoryMode;
    Color leaderboardBackgroundColor;

    void OnClicked();
    bool IsEnabled() const override;
};

}  // namespace game
