#pragma once

#include "engine/base/Math.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

namespace engine {

struct WorldShape;

// Rectangles and circles are flat: they meet only one another, and their depth doesn't matter. Boxes and spheres are
// solid and meet only solid ones.
enum class ColliderShape { Rectangle, Circle, Box, Sphere };

// The shape of an object for taps, rays and other colliders. Colliders report that they meet, but never stop or push
// one another.
class Collider : public Component {
public:
    ColliderShape shape = ColliderShape::Rectangle;
    Vector3 offset;         // of its centre from the object
    Vector3 size{1, 1, 1};  // of a circle or sphere, x is the diameter

    // When one of two colliders that meet is a trigger, the components of both objects get OnTriggerEnter, and later
    // OnTriggerExit. There is no OnTriggerExit for an object that was destroyed.
    bool isTrigger = false;

    Event<> onTap;  // a finger that came down on it, in the view of the main camera, was lifted

    Rect WorldBounds() const;            // the upright rectangle around it, in x and y
    bool Contains(Vector3 point) const;  // the edge doesn't belong to it; flat shapes ignore z
    WorldShape InWorld() const;

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
