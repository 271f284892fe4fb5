#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Turns a part of its object for as long as something is busy.
class Spinner : public Component {
public:
    Ref<Object> Progress;
    float RotationSpeed = 100;  // degrees a second; below 0 it turns clockwise

protected:
    void OnFrame() override;
};

}  // namespace game
