#include "ui/MovingLoop.h"

#include <cmath>

#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void MovingLoop::OnEnable() {
    phase = speed == 0 ? 0 : Random::Value() / speed;
    if (Random::Value() <= 0.5f) speed = -speed;
}

void MovingLoop::OnFrame() { MoveTo(range * static_cast<float>(std::cos((Time::Now() + phase) * speed))); }

void MovingLoop::MoveTo(float x) {
    const Vector3 now = object().WorldPosition();
    object().SetWorldPosition({x, now.y, now.z});
}

DESCRIBE(MovingLoop, BASE(Component) FIELDS(range, speed))
DESCRIBE(MovingLopUI, BASE(MovingLoop))

}  // namespace game
