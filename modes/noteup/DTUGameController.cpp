#include "modes/noteup/DTUGameController.h"

#include "battle/hud/TapAreaController.h"
#include "engine/objects/Describe.h"

namespace game {

void DTUGameController::OnTapAreaChanged() {
    constexpr int underNotes = 106, overDesk = 1002;
    if (tapAreaController2) tapAreaController2->MoveLayersTo(underNotes, underNotes - 1);
    if (tapAreaController) tapAreaController->MoveLayersTo(overDesk, overDesk - 1);
    if (desk) desk->SetParent(tTapArea.Get(), false);
}

std::string DTUGameController::SelectionScene() const { return sceneNames().SCENE_MODE_SELECT; }

DESCRIBE(DTUGameController, BASE(GameController) FIELDS(desk))

}  // namespace game
