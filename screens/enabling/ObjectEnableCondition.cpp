#include "screens/enabling/ObjectEnableCondition.h"

#include <algorithm>

#include "content/LevelController.h"
#include "engine/objects/Describe.h"

namespace game {

bool ObjectEnableByGameModeCondition::IsEnabled() const {
    const bool isInMode = std::ranges::count(gameModes, LevelController::ins->gameMode) > 0;
    return isInMode != notInMode;
}

DESCRIBE(BaseObjectEnableCondition, BASE(Component))
DESCRIBE(ObjectEnableByGameModeCondition, BASE(BaseObjectEnableCondition) FIELDS(gameModes, notInMode))

}  // namespace game
