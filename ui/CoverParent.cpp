/*
 * Scales by the larger of the two ratios, so that neither side falls short.
 */
#include "ui/CoverParent.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {

bool CoverParent::Arrange() {
    const Vector2 needed = (object().Parent()->Size() + 2 * margin) / glm::max(object().Size(), 1.0f);
    // A parent of 1000 x 500 over an object of 200 x 200 needs 5 and 2.5, so 5 is taken.
    const float scale = std::max(needed.x, needed.y);
    if (std::abs(scale - object().scale.x) < 0.001f) return false;
    object().scale = Vector3(scale);
    return true;
}

DESCRIBE(CoverParent, BASE(Component) FIELDS(margin))

}  // namespace game
