/*
 * Repeats a linear turn of 360 degrees about z 10000 times, at 10 seconds each nearly 28 hours;
 * linear, so the pace doesn't dip between rounds.
 */
#include "ui/RotationLoop.h"

#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"

namespace game {

void RotationLoop::OnStart() { TurnBy(object(), {0, 0, 360}, timePerLoop).Eased(Ease::Linear).Repeat(10000); }

DESCRIBE(RotationLoop, BASE(Component) FIELDS(timePerLoop))

}  // namespace game
