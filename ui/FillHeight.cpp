#include "ui/FillHeight.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {

bool FillHeight::Arrange() {
    const float change = std::clamp(object().Parent()->Size().y, least, most) - object().Size().y;
    if (std::abs(change) < 0.01f) return false;
    object().layout->size.y += change;
    return true;
}

DESCRIBE(FillHeight, BASE(Component) FIELDS(least, most))

}  // namespace game
