#include "modes/ball/Trail.h"

#include <cmath>

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void Trail::OnLateFrame() {
    const float share = 1 - std::exp(-Time::Delta() / seconds);
    Vector3 ahead = target->WorldPosition();
    for (const auto& child : object().Children()) {
        const Vector3 now = child->WorldPosition();
        child->SetWorldPosition(ahead = now + (ahead - now) * share);
    }
}

DESCRIBE(Trail, BASE(Component) FIELDS(target, seconds))

}  // namespace game
