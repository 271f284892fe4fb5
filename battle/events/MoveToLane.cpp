/*
 * Starts a tween in world space that brings the owning object to a target on chosen axes; the lane
 * variant only looks up its target and hands it on.
 */
#include "battle/events/MoveToLane.h"

#include "battle/GameController.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"

namespace game {

void MoveToLane::MoveToLaneX(int lane) {
    if (GameController::THIS) MoveToTarget(GameController::THIS->defaulBoxPos.at(static_cast<std::size_t>(lane)).Get());
}

void MoveToLane::MoveToTarget(Object* target) {
    if (!target) return;
    const Vector3 goal = target->WorldPosition();
    Vector3 place = object().WorldPosition();
    for (int axis = 0; axis < 3; ++axis) {
        // From (2, 5, 0) to a target at (7, 1, 3), the default {1, 0, 0} gives (7, 5, 0).
        if (isMoved[axis] > 0) place[axis] = goal[axis];
    }
    MoveInWorld(object(), place, timeMove).Eased(ease);
}

DESCRIBE(MoveToLane, BASE(Component) FIELDS(timeMove, ease, isMoved) HANDLERS(MoveToLaneX, MoveToTarget))

}  // namespace game
