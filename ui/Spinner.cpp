/*
 * Adds speed times frame time to the z rotation, so the pace doesn't hang on the frame rate.
 */
#include "ui/Spinner.h"

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void Spinner::OnFrame() { Progress->rotation.z += RotationSpeed * Time::Delta(); }

DESCRIBE(Spinner, BASE(Component) FIELDS(Progress, RotationSpeed))

}  // namespace game
