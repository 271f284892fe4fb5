#include "battle/effects/TouchEffect.h"

#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"

namespace game {

void TouchEffect::Play(int lane) {
    lane %= laneCount;
    if (particle) {
        SetColorId(lane);
        particle->Play();
    }
    std::size_t trigger = static_cast<std::size_t>(lane);
    if (listTrigger.size() == 2 * laneCount && Random::Range(0, 2) == 1) trigger += laneCount;
    if (trigger < listTrigger.size() && listTrigger[trigger]) listTrigger[trigger]->Trigger();
}

void TouchEffect::SetColorId(int lane) {
    if (static_cast<std::size_t>(lane) < colorLane.size()) particle->colors.assign(1, colorLane[lane]);
}

void TouchEffect::SetEffectDirection(bool flipped) {
    if (particle) particle->object().scale = {1, flipped ? -1 : 1, 1};
}

DESCRIBE(TouchEffect, BASE(Component) FIELDS(id, time, particle, colorLane, listTrigger) HANDLERS(Play))

}  // namespace game
