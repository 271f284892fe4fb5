#pragma once

#include <string>

#include "core/Game.h"
#include "engine/animation/Animator.h"

namespace game {

// Lets a thing of the stage show the player's health: its state is as far through as the bar is full.
class HealthBarAnimation : public Component {
public:
    Ref<Animator> animator;
    std::string animationName;  // the state
    bool runWhenIncrease = true;
    bool runWhenDescrease = true;
    bool isReverse = false;

protected:
    void OnFrame() override;

private:
    bool Follows(float value) const;

    float lastValue_ = -1;  // none yet
};

}  // namespace game
