#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// On a layer of a stage: moves it a little more than the stage, whenever that turns to another singer. With a negative
// share it stays behind, as if it were far away.
class ParallaxBackground : public Component {
public:
    float parallaxEffectMultiplier = 0;  // the share of the stage's way that comes on top
    Ref<Object> background;              // of the play
    Vector3 lastBackgroundPosition;

    void SetValue(float multiplier) { parallaxEffectMultiplier = multiplier; }

protected:
    void OnStart() override;
    void OnLateFrame() override;
};

}  // namespace game
