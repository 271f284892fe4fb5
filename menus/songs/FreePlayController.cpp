#include "menus/songs/FreePlayController.h"

#include "engine/objects/Describe.h"

namespace game {

void FreePlayController::OpenSubScreen(std::string name) { SceneController::OpenSubScreen(std::move(name)); }

DESCRIBE(FreePlayController, BASE(SceneController) FIELDS(gameMode, headerTabDefault, listSongController))

}  // namespace game
