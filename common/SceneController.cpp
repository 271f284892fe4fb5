#include "common/SceneController.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/delivery/AssetDeliveryDownload.h"
#include "content/profile/PlayerSaveData.h"
#include "core/DevLog.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"
#include "media/AudioManager2.h"
#include "online/AdsManager.h"
#include "ui/CommonPopup.h"
#include "ui/SceneLoading.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

std::string SubSceneKey() { return Scenes::ActiveName() + "subScene"; }

void OpenNow(const std::string& scene) {
    if (Scenes::Exists(scene)) SceneController::SetScreenOrientation(scene);
    Scenes::Load(scene);
}

void GoHome() { OpenNow(sceneNames().SCENE_HOME); }

}  // namespace

struct SceneController::WayOut {
    Ref<SceneController> controller;
    bool isCovered = false;  // by the loading overlay
    bool isOpen = false;     // the next scene comes

    explicit WayOut(SceneController& c) : controller(c) { c.isLoadingScene = true; }
    ~WayOut() {
        if (isOpen) return;
        if (controller) controller->isLoadingScene = false;
        if (isCovered) SceneLoading::Instance().EndLoading();
    }
    void Cover() {
        if (!std::exchange(isCovered, true)) SceneLoading::Instance().StartLoading();
    }
};

SceneController& SceneController::OfScene() { return *Scenes::Find<SceneController>(); }

void SceneController::OnCreate() {
    LevelController* level = LevelController::ins.Get();
    if (!level || !level->CanUpdateNeedSongInScene(Scenes::ActiveName())) return;
    level->UpdateListSong();
    level->needUpdateListSong = false;
}

void SceneController::OnStart() { OpenSubScreen(""); }

void SceneController::LoadScene(std::string scene) {
    if (!IsLeaving()) LeaveFor(scene, std::make_shared<WayOut>(*this));
}

bool SceneController::LeaveFor(const std::string& scene, Shared<WayOut> way) {
    if (!PreloadScene(scene)) {
        ToastManager::Tell("Failed");
        return false;
    }
    StartRoutine(LeaveRoutine(scene, std::move(way)));
    return true;
}

Routine SceneController::LeaveRoutine(std::string scene, Shared<WayOut> way) {
    AudioManager2::Instance().PlaySFX("confirmMenu");
    co_yield CoverScene(way);
    SetScreenOrientation(scene);
    AllowActiveScene();
    way->isOpen = true;
}

bool SceneController::PreloadScene(const std::string& scene) {
    const auto load = Scenes::LoadInBackground(scene);
    if (load->IsDone()) return false;
    load->activate = false;
    sceneLoadOperation = load;
    return true;
}

// Waits in real time, so that a paused play can be left, too.
Routine SceneController::CoverScene(Shared<WayOut> way) {
    for (const auto& trigger : listTrigger) trigger->Trigger();
    co_yield RealSeconds(delayTimeBeforeLoading);
    way->Cover();
    co_yield RealSeconds(GameConstants::LOADING_ANIM_TIME);
}

void SceneController::AllowActiveScene() {
    if (!sceneLoadOperation) return;
    const Action open = [load = sceneLoadOperation] { load->activate = true; };
    if (PlayerSaveData::GetNumberTimePlayGame() < GameConstants::MIN_PLAYS_FOR_SCENE_ADS) return open();
    AdsManager::ShowThen(false, open);
}

void SceneController::ChangeScene(const std::string& scene) { OpenNow(scene); }
void SceneController::ChangeSceneAfterAdvert(std::string scene, bool isMain) {
    AdsManager::ShowThen(isMain, [scene] { OpenNow(scene); });
}
void SceneController::ReloadScene() { Scenes::Load(Scenes::ActiveName()); }

void SceneController::SetScreenOrientation(std::string_view scene) {
    const SceneNames& names = sceneNames();
    const bool isWide = scene == names.SCENE_GAME_LANDSCAPE || scene == names.SCENE_GAME_NOTE_UP_LANDSCAPE;
    Screen::SetOrientation(isWide ? Orientation::LandscapeLeft : Orientation::Portrait);
}

void SceneController::OpenSubScreen(std::string name) {
    if (name.empty()) {
        name = Preferences::GetText(SubSceneKey());
    } else {
        Preferences::SetText(SubSceneKey(), name);
    }
    currentSubScene = name;
    const auto panel = std::ranges::find_if(subScenes, [&](const Ref<Object>& each) { return each->name == name; });
    if (panel != subScenes.end()) (*panel)->SetActive(true);
}

void SceneController::OnCloseSubScreen() { Preferences::SetText(SubSceneKey(), ""); }

Routine SceneController::PlaySongRoutine(Shared<Song> song, GameMode mod, DifficultMode mode, bool isTryWeek,
                                         bool isChangeSceneAfterLoaded, Action onLoadedSceneCb) {
    return LaunchSong(song, mode, [=, this] {
        LevelController::ins->StartGame(mod, song->id, isTryWeek);
        if (onLoadedSceneCb) onLoadedSceneCb();
        if (!isChangeSceneAfterLoaded) return true;
        if (!PreloadGame()) return false;
        sceneLoadOperation->activate = true;
        return true;
    });
}

Routine SceneController::PlayNextWeekSongRoutine(Shared<Song> song, GameMode mod, DifficultMode mode, bool isTryWeek) {
    return LaunchSong(song, mode, [=, this] {
        LevelController::ins->PrepareStartGame(mod, song->id, isTryWeek);
        if (!PreloadGame()) return false;
        AllowActiveScene();
        return true;
    });
}

void SceneController::GoOnWith(Shared<Song> song) {
    const LevelController& level = *LevelController::ins;
    StartRoutine(level.IsStoryMode()
                     ? PlayNextWeekSongRoutine(song, level.gameMode, level.gameDifficultMode, level.isTryWeek)
                     : PlaySongRoutine(song, level.gameMode, level.gameDifficultMode, false, true, {}));
}

void SceneController::PrepareSong(Shared<Song> song, DifficultMode mode, std::function<void(Shared<WayOut>)> then) {
    if (!IsLeaving()) StartRoutine(FetchStage(song, mode, std::make_shared<WayOut>(*this), then));
}

Routine SceneController::FetchStage(Shared<Song> song, DifficultMode mode, Shared<WayOut> way,
                                    std::function<void(Shared<WayOut>)> then) {
    LevelController::ins->gameDifficultMode = mode;  // each can have a stage of its own
    if (!song->isIncludeInBuild) {
        way->Cover();
        AssetDeliveryDownload& delivery = AssetDeliveryDownload::Instance();
        co_yield delivery.CheckAndDownloadMap(song, true, true);
        if (!delivery.IsLoaded(*song)) co_return DownloadSongFailPopup(*song);
    }
    then(way);
}

// `start` tells whether the way out is open.
Routine SceneController::LaunchSong(Shared<Song> song, DifficultMode mode, std::function<bool()> start) {
    if (isLoadingScene) co_return;
    const auto way = std::make_shared<WayOut>(*this);
    co_yield CoverScene(way);
    co_yield FetchStage(song, mode, way, [start](Shared<WayOut> onward) {
        AudioManager2::Instance().PlaySFX("confirmMenu");
        DevLog::Log("Time CheckAndDownloadMapData : ", Time::RealNow() - LevelController::ins->timeStartLoadGame);
        onward->isOpen = start();
    });
}

// Starts loading the scene that plays the current mode.
bool SceneController::PreloadGame() {
    const std::string scene = LevelController::GetSceneGameName();
    if (!PreloadScene(scene)) {
        ToastManager::Tell("Failed");
        return false;
    }
    SetScreenOrientation(scene);
    return true;
}

void SceneController::DownloadSongFailPopup(const Song& song) {
    if (CommonPopup* popup = CommonPopup::ins.Get()) {
        popup->ShowWithIcon(
            "",
            Translated(
                "Download song fail, Please turn on internet connection.\n\nContact us via discord to request song "
                "and feature!"),
            popup->iconNoWifi, Translated("OK"),
            [] {
                CommonPopup::ins->Hide();
                GoHome();
            },
            Translated("Contact Us"), [] { Application::OpenAddress(GameConstants::COMMUNITY_LINK); }, false);
    } else {
        ToastManager::Tell("Download failed");
        GoHome();
    }
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent("DownloadSongFail:" + song.id);
}

DESCRIBE(SceneController,
         BASE(Component) FIELDS(listTrigger, delayTimeBeforeLoading, subScenes)
             HANDLERS(LoadScene, ChangeScene, ReloadScene, AllowActiveScene, OpenSubScreen, OnCloseSubScreen))

}  // namespace game
