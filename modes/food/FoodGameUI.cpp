#include "modes/food/FoodGameUI.h"

#include "engine/objects/Describe.h"
#include "modes/food/FoodGameController.h"

namespace game {

void FoodGameUI::UpdateScoreInfo() {
    const auto* play = dynamic_cast<const FoodGameController*>(GameController::THIS.Get());
    if (play && play->currentDisk) return GameUI::UpdateScoreInfo();
    textInfo->text.clear();
}

DESCRIBE(FoodGameUI, BASE(GameUI))

}  // namespace game
