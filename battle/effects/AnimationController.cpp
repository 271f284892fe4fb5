/*
 * Plays states of the Animator on the same object by clip name, either a given clip or a random
 * one.
 */
#include "battle/effects/AnimationController.h"

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"

namespace game {

void AnimationController::PlayAnimation(const Shared<AnimationClip>& clip) {
    auto animator = object().Get<Animator>();
    // Without an Animator, or for an empty entry in the list, nothing happens.
    if (animator && clip) animator->Play(clip->name);
}

void AnimationController::PlayRandomAnimation() {
    // An empty list has no index to draw.
    if (animationClips.empty()) return;
    PlayAnimation(animationClips[Random::Range(0, static_cast<int>(animationClips.size()))]);
}

DESCRIBE(AnimationController, BASE(Component) FIELDS(animationClips) HANDLERS(PlayAnimation, PlayRandomAnimation))

}  // namespace game
