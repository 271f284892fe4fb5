#pragma once

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace engine {

class Camera;
class Painter;

// A component that can be seen. Those with a lower sortingLayer are drawn first, then those with a lower sortingOrder,
// then what is farther from the camera. What is equal in all that is drawn in the order of the tree.
class Drawable : public Component {
public:
    Color color;
    int sortingLayer = 0;
    int sortingOrder = 0;

    virtual Rect Bounds() const;  // in the object's own units: the rectangle of its layout, or that of its sprite
    Rect WorldBounds() const;     // the upright rectangle around it in the world

    // `place` turns points of the object into points of the world.
    virtual void Draw(Painter& painter, const Matrix& place) = 0;
};

// Draws everything below its object by itself, as a canvas does.
class Surface : public Drawable {
public:
    // The only camera that sees it. Without one it lies over everything, and its world is measured in pixels.
    virtual const Camera* SeenBy() const = 0;
};

}  // namespace engine
