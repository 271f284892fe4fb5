#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// The health that both sides share. So far only what stages ask of it.
class HealthBar : public Component {
public:
    float currentHealth = 30;  // the player's part
    float MAX_HEALTH = 30;

    virtual void UpdateBar(bool isReset) = 0;  // shows it, with the icons of the current characters
};

}  // namespace game
