#include "battle/hud/HealthBar.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {

void HealthBar::Decrease(float amount, int minRemain) {
    const float floor = std::min(std::trunc(currentHealth), static_cast<float>(std::max(minRemain, 0)));
    currentHealth = std::clamp(currentHealth - amount, floor, std::max(MAX_HEALTH, floor));
}

DESCRIBE(HealthBar, BASE(Component) FIELDS(fillImage, iconSlider, myIcon, opIcon, myIconAnimate, opIconAnimate,
                                           txtHealth, myHealthImage, opHealthImage, timeBarTransformPosition, onDie))

}  // namespace game
