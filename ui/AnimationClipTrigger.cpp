#include "ui/AnimationClipTrigger.h"

#include "core/RandomUtils.h"
#include "engine/objects/Describe.h"

namespace game {

void AnimationClipTrigger::Trigger() {
    auto drawn = numAnimationRandom > 0 ? RandomUtils::PickRandom(animations, numAnimationRandom) : animations;
    for (const Ref<ClipPlayer>& animation : drawn) {
        if (animation) animation->Play();
    }
}

DESCRIBE(AnimationClipTrigger, BASE(DoTrigger) FIELDS(animations, numAnimationRandom))

}  // namespace game
