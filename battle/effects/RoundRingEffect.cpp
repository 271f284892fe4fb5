#include "battle/effects/RoundRingEffect.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"
#include "engine/time/Time.h"
#include "engine/tween/Ease.h"

namespace game {

void RoundRingEffect::Init(Pool& pool, Color color) {
    pool_ = pool;
    object().Get<SpriteRenderer>()->color = color;
}

void RoundRingEffect::OnEnable() {
    elapsed_ = 0;
    Show();
}

void RoundRingEffect::OnFrame() {
    elapsed_ += Time::Delta();
    Show();
    if (elapsed_ > time && pool_) pool_->ReturnItem(object(), false);
}

void RoundRingEffect::Show() {
    constexpr float largest = 7;
    const float progress = Eased(usualEase, std::min(elapsed_ / time, 1.0f));
    object().scale = Vector3(largest * progress);
    object().Get<SpriteRenderer>()->color.a = 1 - progress;
}

DESCRIBE(RoundRingEffect, BASE(Component) FIELDS(time))

}  // namespace game
