#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "ui/DoTrigger.h"

namespace game {

// Sets a trigger of some animators. Those that don't know it do nothing.
class AnimationTrigger : public DoTrigger {
public:
    std::vector<Ref<Animator>> animators;
    std::string triggerName;  // with "flash" in it, it is left out for players who have switched flashing off

    void Trigger() override;
};

}  // namespace game
