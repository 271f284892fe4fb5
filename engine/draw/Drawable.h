#pragma once

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace engine {

class Painter;

// A component that can be seen. Things in the world are drawn by layer, then by order, then from far to near, then in
// the order of the tree; things on a canvas in the order of the tree alone.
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

}  // namespace engine
