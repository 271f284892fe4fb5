#include "common/enabling/ObjectEnableCondition.h"

#include <algorithm>

#include "content/LevelController.h"
#include "engine/objects/Describe.h"

namespace game {

bool ObjectEnableByGameModeCondition::IsEnabled() const {
    const LevelController* level = LevelController::ins.Get();  // absent when the scene was opened alone
    const bool isInMode = level && std::ranges::count(gameModes, level->gameMode) > 0;
    return isInMode != notInMode;
}

DESCRIBE(BaseObjectEnableCondition, BASE(Component))
DESCRIBE(ObjectEnableByGameModeCondition, BASE(BaseObjectEnableCondition) FIELDS(gameModes, notInMode))

}  // namespace game
