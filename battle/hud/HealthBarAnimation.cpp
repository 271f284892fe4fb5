#include "battle/hud/HealthBarAnimation.h"

#include "battle/GameController.h"
#include "engine/objects/Describe.h"

namespace game {

void HealthBarAnimation::OnFrame() {
    const GameController* play = GameController::THIS.Get();
    if (!animator || !play || !play->isPlaying() || !play->healthBar || !play->healthBar->iconSlider) return;
    const float value = play->healthBar->iconSlider->value;
    if (Follows(value)) lastValue_ = value;
    animator->PlayAt(animationName, isReverse ? 1 - lastValue_ : lastValue_);
    animator->speed = 0;
}

bool HealthBarAnimation::Follows(float value) const {
    if (lastValue_ < 0) return true;
    return value > lastValue_ ? runWhenIncrease : runWhenDescrease;
}

DESCRIBE(HealthBarAnimation,
         BASE(Component) FIELDS(animator, animationName, runWhenIncrease, runWhenDescrease, isReverse))

}  // namespace game
