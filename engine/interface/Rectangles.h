#pragma once

#include "engine/objects/Object.h"

namespace engine {

// Where an object's rectangle lies in its parent's, from the parent's pivot, whatever its anchors and its own pivot.
Rect RectInParent(const Object& object);
void SetRectInParent(Object& object, const Rect& rect);  // its anchors and pivot stay

// How far its lower left corner lies from its lower anchor. Moving that corner leaves the upper right one in place.
Vector2 LowerOffset(const Object& object);
void SetLowerOffset(Object& object, Vector2 offset);

}  // namespace engine
