#include "engine/interface/FitContent.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "engine/objects/Role.h"

namespace engine {

bool FitContent::Arrange() {
    Layout& layout = object().layout ? *object().layout : object().layout.emplace();
    const Vector2 old = object().Size();
    Vector2 wanted;
    for (const auto& component : object().Components()) {
        const auto* content = As<Sized>(*component);
        if (content) wanted = glm::max(wanted, content->WantedSize(width ? most.x : old.x));
    }
    for (int axis = 0; axis < 2; ++axis) {
        if (most[axis] > 0) wanted[axis] = std::min(wanted[axis], most[axis]);
    }
    const Vector2 change(width ? wanted.x - old.x : 0, height ? wanted.y - old.y : 0);
    constexpr float tolerance = 0.01f;
    if (std::abs(change.x) < tolerance && std::abs(change.y) < tolerance) return false;
    layout.size += change;
    return true;
}

DESCRIBE(FitContent, BASE(Component) FIELDS(width, height, most))

}  // namespace engine
