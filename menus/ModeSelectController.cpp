#include "menus/ModeSelectController.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "ui/SceneLoading.h"

namespace game {

void ModeSelectController::OnCreate() {
    SceneController::OnCreate();
    ins = this;
    if (LevelController::ins) LevelController::ins->eventId.clear();
}

void ModeSelectController::OnStart() {
    SceneController::OnStart();
    SceneLoading::Instance().EndLoading();
    if (currentSubScene.empty() && LevelController::ins) LevelController::ins->SetGameMode(GameMode::StoryMode);
    if (gCharacterButton) gCharacterButton->SetActive(GameConstants::SHOW_CHARACTER_SELECT_BUTTON > 0);
}

void ModeSelectController::OpenSubScreen(std::string name) { SceneController::OpenSubScreen(std::move(name)); }

void ModeSelectController::OnClickHome() { LoadScene(sceneNames().SCENE_HOME); }

DESCRIBE(ModeSelectController, BASE(SceneController) FIELDS(gCharacterButton) HANDLERS(OnClickHome))

}  // namespace game
