#include "modes/singertest/SelectCharacterController.h"

#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "ui/SceneLoading.h"

namespace game {

void SelectCharacterController::OnEnable() { LevelController::ins->SetGameMode(GameMode::CharacterTest); }

void SelectCharacterController::OnStart() {
    SceneController::OnStart();
    SceneLoading::Instance().EndLoading();
    listCharacterController->LoadListCharacter();
}

void SelectCharacterController::OnBackButtonClick() {
    LevelController::ins->eventId.clear();
    LoadScene(sceneNames().SCENE_MODE_SELECT);
}

DESCRIBE(SelectCharacterController, BASE(SceneController) FIELDS(listCharacterController) HANDLERS(OnBackButtonClick))

}  // namespace game
