#include "engine/physics/RigidBody.h"

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace engine {

// Exact for every frame time, so that the path is the same on every device.
void RigidBody::OnFrame() {
    if (isKinematic) return;
    const float time = Time::Delta();
    object().SetWorldPosition(object().WorldPosition() + velocity * time + gravity * (time * time / 2));
    velocity += gravity * time;
}

DESCRIBE(RigidBody, BASE(Component) FIELDS(isKinematic, velocity, gravity))

}  // namespace engine
