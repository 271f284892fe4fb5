#include "menus/HomeController.h"

#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/settings/SettingController.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

bool CountLaunch() {
    PlayerSaveData::IncreaseNumberTimePlayGame();
    return PlayerSaveData::GetNumberTimePlayGame() == 1;
}

// Makes the first start of the game lead into the song that teaches it, if there is one.
void ChooseFirstSong(LevelController& level) {
    if (GameConstants::TUTORIAL_SONG_ID.empty()) return;
    const int song = level.GetCurrentSongIndex(GameConstants::TUTORIAL_SONG_ID);
    if (song < 0) return;
    level.currentSongId = song;
    level.gameMode = GameMode::FreePlay;
    PlayerSaveData::isTutorialPlay = true;
}

void LogVersion() {
    if (PlayerSaveData::IsCurrentVersionLogged()) return;
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent("Application:Version:" + GameConstants::GAME_VERSION);
}

}  // namespace

void HomeController::OnCreate() {
    SceneController::OnCreate();
    SettingController::SettingDefaultLanguage();
}

void HomeController::OnStart() {
    SceneController::OnStart();
    SettingController::ApplySetting();
    StartRoutine(HomeLoadingRoutine());
}

Routine HomeController::HomeLoadingRoutine() {
    SceneLoading::Instance().ShowCustomLoadingText(
        TextTranslator::Instance().GetCurrentLanguageTextByContentDefault("Loading Config"));
    nextScene_ = sceneNames().SCENE_MODE_SELECT;
    if (std::exchange(PlayerSaveData::isFirstHomeEntry, false)) {
        if (CountLaunch() && GameConstants::FIRST_LAUNCH_TO_GAME == 1 && LevelController::ins) {
            ChooseFirstSong(*LevelController::ins);
            const std::string play = LevelController::GetSceneGameName();
            if (Scenes::Exists(play)) nextScene_ = play;
        }
    }
    if (PreloadScene(nextScene_)) {
        co_yield Until([load = sceneLoadOperation] { return load->IsDone() || load->Progress() >= 0.9f; });
    }
    SceneLoading::Instance().EndLoading();
    LogVersion();
}

void HomeController::EnterGame() {
    if (isLoadingScene) return;
    if (!sceneLoadOperation || sceneLoadOperation->IsDone()) return LoadScene(sceneNames().SCENE_MODE_SELECT);
    isLoadingScene = true;
    SetScreenOrientation(nextScene_);
    sceneLoadOperation->activate = true;
    AudioManager2::Instance().PlaySFX("clickText");
}

DESCRIBE(HomeController, BASE(SceneController) HANDLERS(EnterGame))

}  // namespace game
