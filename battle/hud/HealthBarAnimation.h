#pragma once

#include <string>

#include "core/Game.h"
#include "engine/animation/Animator.h"

namespace game {

class HealthBar;

// Lets a thing show the player's health: its state is as far through as the bar is full. In a health bar that is this
// one, also in a preview; on a stage, it is the bar of the play.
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
    const HealthBar* FindBar() const;
    bool Follows(float value) const;

    float lastValue_ = -1;  // none yet
};

}  // namespace game
