#include "modes/joystick/PlayerMoveController.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {
namespace {

// The stronger axis counts in full.
Vector2 DirectionOf(Vector2 stick) {
    const float stronger = std::max(std::abs(stick.x), std::abs(stick.y));
    return stronger > 0 ? stick / stronger : Vector2();
}

}  // namespace

void PlayerMoveController::OnFrame() {
    if (!canMove) return;
    const Vector3 lower = boundaryTransform1->WorldPosition(), upper = boundaryTransform2->WorldPosition();
    Vector3 place = target->WorldPosition();
    place += Vector3(DirectionOf(inputControl->Value()) * moveSpeed * Time::Delta() * 60.0f, 0);
    place.x = std::max(lower.x, std::min(place.x, upper.x));
    place.y = std::max(lower.y, std::min(place.y, upper.y));
    target->SetWorldPosition(place);
}

DESCRIBE(PlayerMoveController,
         BASE(Component) FIELDS(inputControl, target, moveSpeed, canMove, boundaryTransform1, boundaryTransform2))

}  // namespace game
