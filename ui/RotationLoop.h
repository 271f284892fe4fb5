#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Turns its object round and round, to the left.
class RotationLoop : public Component {
public:
    float timePerLoop = 10;  // seconds

protected:
    void OnStart() override;
};

}  // namespace game
