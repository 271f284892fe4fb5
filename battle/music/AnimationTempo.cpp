#include "battle/music/AnimationTempo.h"

#include <cmath>

#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"
#include "engine/time/Time.h"

namespace game {

void AnimationTempo::OnFrame() {
    if (const auto animator = object().Get<Animator>()) beats_ += Time::Delta() * animator->speed;
}

// What it is ahead or behind is made up for until the next beat, without a jump.
void AnimationTempo::Tick(int bpm) {
    auto animator = object().Get<Animator>();
    if (!animator || animator->speed == 0) return;  // the play is paused
    beats_ -= std::round(beats_);
    animator->speed = static_cast<float>(bpm) / 60 * (1 - beats_);
}

DESCRIBE(AnimationTempo, BASE(Component))

}  // namespace game
