#include "engine/physics/Collider.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/objects/Describe.h"
#include "engine/physics/Physics.h"
#include "engine/physics/WorldShape.h"

namespace engine {

WorldShape Collider::InWorld() const {
    const Matrix place = object().ToWorld();
    const bool isRound = shape == ColliderShape::Circle || shape == ColliderShape::Sphere;
    WorldShape world;
    world.isFlat = shape == ColliderShape::Rectangle || shape == ColliderShape::Circle;
    world.center = Vector3(place * Vector4(offset, 1));
    Vector3 scale;
    for (int i = 0; i < 3; ++i) {
        scale[i] = glm::length(Vector3(place[i]));
        if (scale[i] > 0) world.axes[i] = Vector3(place[i]) / scale[i];
    }
    if (world.isFlat || scale.z == 0) world.axes[2] = glm::cross(world.axes[0], world.axes[1]);
    if (isRound) {
        world.radius = size.x / 2 * std::max({scale.x, scale.y, world.isFlat ? 0 : scale.z});
    } else {
        world.half = size * scale / 2.0f;
        if (world.isFlat) world.half.z = 1;  // any depth will do
    }
    return world;
}

Rect Collider::WorldBounds() const { return InWorld().Bounds(); }
bool Collider::Contains(Vector3 point) const { return InWorld().Contains(point); }

void Collider::OnEnable() { Physics::Add(*this); }
void Collider::OnDisable() { Physics::Remove(*this); }

DESCRIBE_ENUM(ColliderShape, MEMBERS(Rectangle, Circle, Box, Sphere))
DESCRIBE(Collider, BASE(Component) FIELDS(shape, offset, size, isTrigger, onTap))

}  // namespace engine
