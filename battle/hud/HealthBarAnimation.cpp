#include "battle/hud/HealthBarAnimation.h"

#include "battle/GameController.h"
#include "engine/objects/Describe.h"

namespace game {

void HealthBarAnimation::OnFrame() {
    const HealthBar* bar = FindBar();
    if (!animator || !bar || !bar->iconSlider) return;
    const float value = bar->iconSlider->value;
    if (Follows(value)) lastValue_ = value;
    animator->PlayAt(animationName, isReverse ? 1 - lastValue_ : lastValue_);
    animator->speed = 0;
}

const HealthBar* HealthBarAnimation::FindBar() const {
    if (const auto own = object().GetInParents<HealthBar>()) return own;
    const GameController* play = GameController::THIS.Get();
    return play && play->isPlaying() ? play->healthBar.Get() : nullptr;
}

bool HealthBarAnimation::Follows(float value) const {
    if (lastValue_ < 0) return true;
    return value > lastValue_ ? runWhenIncrease : runWhenDescrease;
}

DESCRIBE(HealthBarAnimation,
         BASE(Component) FIELDS(animator, animationName, runWhenIncrease, runWhenDescrease, isReverse))

}  // namespace game
