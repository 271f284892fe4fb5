#pragma once

#include "battle/music/ITickable.h"
#include "engine/animation/Animator.h"

namespace game {

// Keeps the Animator beside it in time with the music, whatever the tempo: a second of its clips takes a beat.
class AnimationTempo : public Component, public ITickable {
public:
    void Tick(int bpm) override;

protected:
    void OnFrame() override;

private:
    float beats_ = 0;  // that it has played since the last one, and was ahead of that
};

}  // namespace game
