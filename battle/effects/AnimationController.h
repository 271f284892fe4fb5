#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/animation/AnimationClip.h"
#include "engine/objects/Component.h"

namespace game {

// Lets scene files start movements of the Animator beside it.
class AnimationController : public Component {
public:
    std::vector<Shared<AnimationClip>> animationClips;

    void PlayAnimation(const Shared<AnimationClip>& clip);  // the state with the name of the clip
    void PlayRandomAnimation();                             // one of animationClips
};

}  // namespace game
