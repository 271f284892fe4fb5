#pragma once

#include "engine/base/Math.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

namespace engine {

struct WorldShape;

// Rectangles and circles are flat, as the stage is: they meet only one another, however far apart in depth. Boxes and
// spheres are solid and meet only solid ones.
enum class ColliderShape { Rectangle, Circle, Box, Sphere };

// The shape of an object for touches, rays and other colliders. It stops nothing: things meet and pass.
class Collider : public Component {
public:
    ColliderShape shape = ColliderShape::Rectangle;
    Vector3 offset;         // of its middle from the object
    Vector3 size{1, 1, 1};  // of a circle or sphere, x is the diameter

    // With this, or with the other's, the components of both objects get OnTriggerEnter and OnTriggerExit. An object
    // that is destroyed leaves without a word.
    bool isTrigger = false;

    Event<> onTap;  // a finger that came down on it, as seen by the main camera, was lifted

    Rect WorldBounds() const;            // straight, seen from the front
    bool Contains(Vector3 point) const;  // without its edge; a flat one has no depth to ask for
    WorldShape InWorld() const;

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
