#include "battle/hud/TapAreaController.h"

#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"

namespace game {

void TapAreaController::OnCreate() {}

DESCRIBE(TapAreaController, BASE(Component) FIELDS(animator, sNotesLayer1, sNotesLayer2))

}  // namespace game
