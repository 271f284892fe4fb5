/*
 * Scales the object evenly by the tighter of width and height, and never above 1: a size of 400 by
 * 100 in a room of 200 by 100 gives 0.5.
 */
#include "ui/ShrinkToFit.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {

bool ShrinkToFit::Arrange() {
    const Vector2 room = object().Parent()->Size() - 2.0f * margin;
    // Sizes below 1 count as 1, which keeps the division from zero and the scale above it.
    const Vector2 fitting = glm::max(room, 1.0f) / glm::max(object().Size(), 1.0f);
    const float scale = std::min({fitting.x, fitting.y, 1.0f});
    if (std::abs(scale - object().scale.x) < 0.001f) return false;
    object().scale = Vector3(scale);
    return true;
}

DESCRIBE(ShrinkToFit, BASE(Component) FIELDS(margin))

}  // namespace game
