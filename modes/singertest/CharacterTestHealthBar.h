#pragma once

#include "battle/hud/HealthBar.h"

namespace game {

// Shows the singer, and never moves: nobody can lose.
class CharacterTestHealthBar : public HealthBar {
public:
    void UpdateBar(bool) override {}
};

}  // namespace game
