#include "modes/food/FoodGameResultController.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(FoodGameResultController, BASE(GameResultSceneController))

}  // namespace game
