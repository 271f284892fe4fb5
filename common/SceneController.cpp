#include "common/SceneController.h"

#include <algorithm>
#include <utility>

#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/delivery/AssetDeliveryDownload.h"
#include "content/profile/PlayerSaveData.h"
#include "core/DevLog.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/text/TextTranslator.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "engine/storage/Files.h"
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

constexpr std::string_view backKey = "Escape";

std::string SubSceneKey(const std::string& scene = Scenes::ActiveName()) { return scene + "subScene"; }

void GoHome() {
    SceneController::SetScreenOrientation(sceneNames().SCENE_HOME);
    Scenes::Load(sceneNames().SCENE_HOME);
}

// Adverts between scenes spare new players.
void OpenAfterAdvert(const std::string& scene, const Shared<WayOut>& way) {
    if (PlayerSaveData::GetNumberTimePlayGame() < GameConstants::MIN_PLAYS_FOR_SCENE_ADS) return way->Open(scene);
    AdsManager::ShowThen(false, [=] { way->Open(scene); });
}

}  // namespace

SceneController& SceneController::OfScene() { return *Scenes::Find<SceneController>(); }

void SceneController::OnCreate() {
    LevelController* level = LevelController::ins.Get();
    if (!level || !level->CanUpdateNeedSongInScene(Scenes::ActiveName())) return;
    level->UpdateListSong();
    level->needUpdateListSong = false;
}

void SceneController::OnStart() {
    OpenSubScreen("");
    if (!Preferences::AreSaved()) StartRoutine(WarnOfLostProgress());
}

Routine SceneController::WarnOfLostProgress() {
    co_yield Until([] { return !SceneLoading::IsShown(); });
    ToastManager::Tell("Your progress isn't being saved!\nIs your device full?");
}

// --- The ways out

void SceneController::LoadScene(std::string scene) {
    if (const auto way = TakeWayOut()) LeaveFor(scene, way);
}

bool SceneController::LeaveFor(const std::string& scene, Shared<WayOut> way) {
    if (!way->Load(scene)) return false;
    StartRoutine(LeaveRoutine(scene, std::move(way)));
    return true;
}

Routine SceneController::LeaveRoutine(std::string scene, Shared<WayOut> way) {
    AudioManager2::Instance().PlaySFX("confirmMenu");
    co_yield CoverScene(way);
    OpenAfterAdvert(scene, way);
}

// Waits in real time, so that a paused play can be left, too.
Routine SceneController::CoverScene(Shared<WayOut> way) {
    for (const auto& trigger : listTrigger) trigger->Trigger();
    co_yield RealSeconds(delayTimeBeforeLoading);
    way->Cover();
    co_yield RealSeconds(GameConstants::LOADING_ANIM_TIME);
}

void SceneController::ChangeScene(const std::string& scene) {
    if (const auto way = TakeWayOut()) way->Open(scene);
}

void SceneController::ReloadScene() { ChangeScene(Scenes::ActiveName()); }

void SceneController::ReturnToSelection(Shared<WayOut> way, bool isMainAdvert) {
    LevelController& level = *LevelController::ins;
    if (TraitsOf(level.gameMode).endsEvent) level.eventId.clear();
    ReturnTo(SelectionScene(), way, isMainAdvert);
}

std::string SceneController::SelectionScene() const { return LevelController::ins->GetSelectionScene(); }
float SceneController::ReturnTime() const { return GameConstants::LOADING_ANIM_TIME; }

void SceneController::ReturnTo(const std::string& scene, Shared<WayOut> way, bool isMainAdvert) {
    StartRoutine(LeaveAfterAdvert(way, isMainAdvert, [=] { way->Open(scene); }, ReturnTime()));
}

Routine SceneController::LeaveAfterAdvert(Shared<WayOut> way, bool isMainAdvert, Action next, float seconds) {
    AudioManager2::Instance().StopBGM();
    way->Cover();
    co_yield RealSeconds(seconds);
    AdsManager::ShowThen(isMainAdvert, next);
}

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

void SceneController::OpenWith(const std::string& scene, std::string_view name) {
    Preferences::SetText(SubSceneKey(scene), name);
}

// --- The way into a song

Routine SceneController::PlaySongRoutine(Shared<Song> song, GameMode mod, DifficultMode mode, bool isTryWeek,
                                         Shared<WayOut> way, std::function<void(Shared<WayOut>)> then) {
    return LaunchSong(song, mode, way, [=](Shared<WayOut> onward) {
        LevelController& level = *LevelController::ins;
        if (!song->IsSwapCharacterUnlocked()) level.isSwapCharacter = false;
        level.StartGame(mod, song->id, isTryWeek);
        then ? then(onward) : onward->Open(LevelController::GetSceneGameName());
    });
}

Routine SceneController::PlayNextWeekSongRoutine(Shared<Song> song, GameMode mod, DifficultMode mode, bool isTryWeek,
                                                 Shared<WayOut> way) {
    return LaunchSong(song, mode, way, [=](Shared<WayOut> onward) {
        LevelController::ins->PrepareStartGame(mod, song->id, isTryWeek);
        OpenAfterAdvert(LevelController::GetSceneGameName(), onward);
    });
}

void SceneController::GoOnWith(Shared<Song> song, Shared<WayOut> way) {
    const LevelController& level = *LevelController::ins;
    StartRoutine(level.IsStoryMode()
                     ? PlayNextWeekSongRoutine(song, level.gameMode, level.gameDifficultMode, level.isTryWeek, way)
                     : PlaySongRoutine(song, ModeFor(*song, level.gameMode), level.gameDifficultMode, false, way));
}

void SceneController::PrepareSong(Shared<Song> song, DifficultMode mode, std::function<void(Shared<WayOut>)> then) {
    if (const auto way = TakeWayOut()) StartRoutine(FetchStage(song, mode, way, then));
}

Routine SceneController::FetchStage(Shared<Song> song, DifficultMode mode, Shared<WayOut> way,
                                    std::function<void(Shared<WayOut>)> then) {
    LevelController& level = *LevelController::ins;
    const DifficultMode last = std::exchange(level.gameDifficultMode, mode);  // each can have a stage of its own
    if (!song->isIncludeInBuild) {
        way->Cover();
        AssetDeliveryDownload& delivery = AssetDeliveryDownload::Instance();
        co_yield WaitForStage(delivery.CheckAndDownloadMap(song, true, true));
        if (!delivery.IsLoaded(*song)) {  // else it is too late to give it up: the player may have paid for it
            level.gameDifficultMode = last;
            co_return Input::IsKeyDown(backKey) ? OnSongGivenUp(way) : DownloadSongFailPopup(*song, CanStay());
        }
    }
    then(way);
}

Routine SceneController::WaitForStage(Routine download) {
    const Routine running = StartRoutine(std::move(download));
    co_yield Until([running] { return running.IsDone() || Input::IsKeyDown(backKey); });
    StopRoutine(running);
}

Routine SceneController::LaunchSong(Shared<Song> song, DifficultMode mode, Shared<WayOut> way,
                                    std::function<void(Shared<WayOut>)> start) {
    co_yield CoverScene(way);
    co_yield FetchStage(song, mode, way, [start](Shared<WayOut> onward) {
        AudioManager2::Instance().StopBGM();
        AudioManager2::Instance().PlaySFX("confirmMenu");
        DevLog::Log("Time CheckAndDownloadMapData : ", Time::RealNow() - LevelController::ins->timeStartLoadGame);
        start(onward);
    });
}

void SceneController::DownloadSongFailPopup(const Song& song, bool canStay) {
    if (CommonPopup* popup = CommonPopup::ins.Get()) {
        const bool isFull = Files::TakeWriteFailure();
        std::string message = isFull ? Translated("Download song fail, Is your device full?")
                                     : Translated("Download song fail, Please turn on internet connection.");
        const Shared<Sprite> icon = isFull ? nullptr : popup->iconNoWifi;
        const Action hide = [] { CommonPopup::ins->Hide(); };
        const Action leave = [hide, week = song.week] {
            LevelController::ins->currentWeek = week;  // the story opens there
            hide();
            GoHome();
        };
        if (canStay) {
            popup->ShowWithIcon("", message, icon, Translated("OK"), hide, Translated("Leave"), leave, true);
        } else if (GameConstants::COMMUNITY_LINK.empty()) {
            popup->ShowWithIcon("", message, icon, Translated("OK"), leave, false);
        } else {
            message += "\n\n" + Translated("Contact us via discord to request song and feature!");
            popup->ShowWithIcon(
                "", message, icon, Translated("OK"), leave, Translated("Contact Us"),
                [] { Application::OpenAddress(GameConstants::COMMUNITY_LINK); }, false);
        }
    } else {
        ToastManager::Tell("Download failed");
        GoHome();
    }
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent("DownloadSongFail:" + song.id);
}

DESCRIBE(SceneController, BASE(Component) FIELDS(listTrigger, delayTimeBeforeLoading, subScenes)
                              HANDLERS(LoadScene, ChangeScene, ReloadScene, OpenSubScreen, OnCloseSubScreen))

}  // namespace game
