#pragma once

#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "ui/DoTrigger.h"

namespace game {

// Plays clips: all, or some by chance.
class AnimationClipTrigger : public DoTrigger {
public:
    std::vector<Ref<ClipPlayer>> animations;
    int numAnimationRandom = 0;  // how many at a time; all with 0

    void Trigger() override;
};

}  // namespace game
