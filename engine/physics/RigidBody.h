#pragma once

#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace engine {

// Moves its object by a velocity and gravity. It passes through everything.
class RigidBody : public Component {
public:
    bool isKinematic = true;  // it stays where other code puts it; false lets it fly
    Vector3 velocity;         // world units a second
    Vector3 gravity{0, -9.81f, 0};

protected:
    void OnFrame() override;
};

}  // namespace engine
