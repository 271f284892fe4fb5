#include "battle/GameController.h"
#include "content/LevelController.h"

namespace game {

void GameController::OnCreate() {
    THIS = this;
    SceneController::OnCreate();
}

void GameController::initGame(Shared<Song> song) {
    const LevelController& level = *LevelController::ins;
    SetMatchRecorder(CreateMatchRecord(*song, level.gameDifficultMode));
    songID = song->id;
    isDataSwap = song->isDataSwap;
    LoadConfig();
    StartRoutine(LoadMapRoutine(song));
}

}  // namespace game
