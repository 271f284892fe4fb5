/*
 * Converts between layouts, which count from anchors, and plain rectangles.
 */
#include "engine/interface/Rectangles.h"

namespace engine {

Rect RectInParent(const Object& object) {
    const Vector3 pivot = object.LocalPosition();
    const Rect own = object.LocalRect();
    return {pivot.x + own.x, pivot.y + own.y, own.width, own.height};
}

void SetRectInParent(Object& object, const Rect& rect) {
    Layout& layout = object.layout ? *object.layout : object.layout.emplace();
    // The layout's size comes on top of what the anchors span, so only the difference is added.
    layout.size += rect.Size() - object.Size();
    const Vector2 pivot = Vector2(rect.x, rect.y) + rect.Size() * layout.pivot;
    object.SetLocalPosition({pivot, object.position.z});
}

Vector2 LowerOffset(const Object& object) {
    return object.layout ? Vector2(object.position) - object.layout->size * object.layout->pivot : Vector2();
}

void SetLowerOffset(Object& object, Vector2 offset) {
    if (!object.layout) return;
    const Vector2 moved = offset - LowerOffset(object);
    object.layout->size -= moved;
    // With a pivot of 0.5, an offset that grows by 10 takes 10 from the size and moves the pivot
    // by 5, so the upper right corner stays.
    object.position += Vector3(moved * (1.0f - object.layout->pivot), 0);
}

}  // namespace engine
