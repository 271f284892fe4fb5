#pragma once

#include "battle/music/ITickable.h"
#include "engine/objects/Object.h"

namespace game {

// Lets its object pulse with the beat.
class ImageScaleTick : public Component, public ITickable {
public:
    Vector2 scale{1, 1};  // at the height of the pulse
    float time = 0.5f;    // seconds to get there, and as many back; the next beat may cut that short

    void Tick(int bpm) override { sinceBeat_ = 0; }

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Vector2 baseScale_;
    float sinceBeat_ = std::numeric_limits<float>::infinity();
};

}  // namespace game
