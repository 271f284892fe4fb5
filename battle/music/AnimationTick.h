#pragma once

#include "battle/music/ITickable.h"
#include "ui/AnimationTrigger.h"

namespace game {

// An AnimationTrigger that is set off by every beat.
class AnimationTick : public AnimationTrigger, public ITickable {
public:
    void Tick(int bpm) override { Trigger(); }
};

}  // namespace game
