#pragma once

#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace engine {

// Lets its object fly: it goes on with its velocity and falls, through everything.
class RigidBody : public Component {
public:
    bool isKinematic = true;  // not yet: it stays where others put it
    Vector3 velocity;         // in the world, units a second
    Vector3 gravity{0, -9.81f, 0};

protected:
    void OnFrame() override;
};

}  // namespace engine
