#include "engine/draw/Drawable.h"

#include "engine/objects/Describe.h"

namespace engine {

Rect Drawable::Bounds() const { return object().LocalRect(); }

Rect Drawable::WorldBounds() const {
    const Rect own = Bounds();
    const Matrix place = object().ToWorld();
    const Vector2 center(place * Vector4(own.Center(), 0, 1));
    const Vector2 right = Vector2(place[0]) * own.width, up = Vector2(place[1]) * own.height;
    const Vector2 size = glm::abs(right) + glm::abs(up);
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

DESCRIBE(Drawable, BASE(Component) FIELDS(color, sortingLayer, sortingOrder))

}  // namespace engine
