#pragma once

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace engine {

class Camera;
class Painter;

// A component that can be seen. Things are drawn by layer, then by order, then, in the world, from far to near, and at
// last in the order of the tree.
class Drawable : public Component {
public:
    Color color;
    int sortingLayer = 0;
    int sortingOrder = 0;

    virtual Rect Bounds() const;  // around the object, in its own measure; the rectangle of its layout if it has one
    Rect WorldBounds() const;     // straight around the turned and scaled thing

    // `place` leads from the object to the world.
    virtual void Draw(Painter& painter, const Matrix& place) = 0;
};

// Draws its object and everything below by itself.
class Plane : public Drawable {
public:
    // The only camera that sees it; with none, it lies over everything, and its world is the screen in pixels.
    virtual const Camera* SeenBy() const = 0;
};

}  // namespace engine
