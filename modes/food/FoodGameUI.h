#pragma once

#include "battle/hud/GameUI.h"

namespace game {

// Tells of a song only while there is one.
class FoodGameUI : public GameUI {
public:
    void UpdateScoreInfo() override;
};

}  // namespace game
