#include <algorithm>
#include <utility>

#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "battle/items/LuckyItemManager.h"
#include "battle/tutorial/TutorialController.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "content/delivery/AssetDeliveryDownload.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/services/Device.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "online/AdsManager.h"
#include "online/BannerArea.h"
#include "ui/SceneLoading.h"

namespace game {

void GameController::OnCreate() {
    if (!THIS) THIS = this;  // a stage that brings another one must not take over the play
}

void GameController::OnStart() {
    AssetDeliveryDownload::Instance().UnloadAllCurrentAssets();  // those of the last play
    AudioManager2::Instance().MakeRoomForSong();
    initGame(LevelController::ins->GetCurrentSong());
    gameUI->UpdateScoreInfo();
    ReportPlayStart();
    if (BannerArea::ins) BannerArea::ins->onSizeChanged.Add(*this, &GameController::OnBannerSizeChanged);
}

void GameController::initGame(Shared<Song> song) {
    BeginSong(*song);
    if (!SceneLoading::IsShown()) SceneLoading::Instance().StartLoading();  // until the stage is there
    StartRoutine(LoadMapRoutine(song));
    if (IsLesson()) object().Add<TutorialController>();
}

void GameController::BeginSong(const Song& song) {
    SetMatchRecorder(CreateMatchRecord(song, LevelController::ins->gameDifficultMode));
    songID = song.id;
    isDataSwap = song.isDataSwap;
    LoadConfig();
}

bool GameController::IsLesson() const {
    return songID == Song::TutorialId && LevelController::ins->gameMode == GameMode::StoryMode;
}

Shared<SongPlayRecord> GameController::CreateMatchRecord(const Song& song, DifficultMode difficulty) const {
    const auto record = std::make_shared<SongPlayRecord>();
    record->songId = song.id;
    record->week = song.week;
    record->weekId = song.weekId;
    record->difficulty = difficulty;
    return record;
}

void GameController::LoadConfig() {
    LoadTapAreaPositionConfig();
    baseSpeed = GameConstants::DEFAULT_NOTE_SPEED;
    LoadNoteTimeDelayConfig();
}

void GameController::LoadNoteTimeDelayConfig() {
    const bool isWireless = GameConstants::ADJUST_LATENCY_ENABLE >= 1 && Device::IsBluetoothAudioConnected();
    noteTimeDelay = SettingController::GetTimeNoteDelay(isWireless ? "bluetooth" : "");
}

// --- The intro

void GameController::StartIntroAnimations() {
    if (startAnimations.empty()) startAnimations = mapData->listStartAnimation;
    if (GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY == 0 && !LevelController::ins->IsStoryMode()) ClearMapAnimations();
    stageShow.Begin(startAnimations, [this] { OnStartAnimationsDone(); });
}

void GameController::ClearMapAnimations() {
    DestroyStartAnimations();
    for (auto* list : {&mapData->listStartAnimation, &mapData->listEndAnimation, &mapData->listLoseAnimation}) {
        list->clear();
    }
}

void GameController::DestroyStartAnimations() {
    for (const auto& each : std::exchange(startAnimations, {})) {
        if (each) each->Destroy();
    }
}

void GameController::OnStartAnimationsDone() {
    AudioManager2::Instance().StopBGM();
    isReadyToStart = true;
    mainCamera->ResetZoom();
    DestroyStartAnimations();
    if (!isGameStarted) startGame(1);
}

// --- Every frame

void GameController::OnFrame() {
    if (isLevelLoaded && mainCamera->HasNewShape()) FitScreen();
    if (isPlaying()) {
        preRollRemaining -= Time::Delta();
        MoveNotes();
        if (isPlaying() && musicController->CheckEndSong()) FinishSong();
    }
    if (isPlaying()) mainCamera->TurnWhenIdle();
    const bool isHintShown = gameState == GameState::PAUSE_TUTORIAL && Time::Scale() > 0;  // 0: behind the pause screen
    if (isPlaying() || isHintShown) HandleTouch();
}

void GameController::OnLateFrame() {
    if (isPlaying() || gameState == GameState::PAUSE_TUTORIAL) mainCamera->FollowFocusObject();
}

// --- From the count-in to the music

void GameController::startGame(int mode) {
    if (!isPreparing() || !isReadyToStart || (mode != 2 && !musicController->CanStartGame())) return;
    isGameStarted = true;
    isCountedIn = false;
    if (mode > 0) musicController->SetCanGenerateNextNote(true);
    StartCountdown(false);
}

void GameController::StartCountdown(bool isPause) {
    StopRoutine(countdownRoutine);
    countdownRoutine = StartRoutine(BeginCountdown(isPause));
}

// The count ends with the first beat. Notes that need less time to the line set out during the count, slower ones
// before it.
Routine GameController::BeginCountdown(bool isPause) {
    co_yield EndOfFrame();
    if (!isLevelLoaded) co_yield Until([this] { return isLevelLoaded; });
    if (!isPreparing()) co_return;
    constexpr float countTime = 2;
    const float lead = isPause ? std::max(preRollRemaining, 0.0f) : timeMoving;  // of the notes, before the music
    gameUI->StartGameCount(std::max(lead - countTime, 0.0f));
    StartRoutine(mainCamera->PlayIntroZoom(musicController->timePerBeat));
    co_yield CountdownToMusic(std::max(countTime - lead, 0.0f), isPause);
}

// A pause ends it, and so does leaving the play. Who goes on counts in anew.
Routine GameController::CountdownToMusic(float seconds, bool isPause) {
    co_yield Seconds(seconds);
    if (!isPreparing()) co_return;
    gameUI->EndAnimation();
    gameState = GameState::PLAYING;
    if (!isPause) {  // the first notes are on their way before the music
        isCountedIn = true;
        preRollRemaining = timeMoving;
    }
    // It runs down while notes move, and the music starts early enough to be heard at its end. A hint of the tutorial
    // only holds it up.
    co_yield Until([this] {
        return gameState != GameState::PAUSE_TUTORIAL && (!isPlaying() || preRollRemaining <= Sound::Delay());
    });
    if (!isPlaying()) co_return;
    musicController->PlayMusic();
    OnMusicStarted();
}

void GameController::OnMusicStarted() {
    if (ActiveBoosts::isLuckyStarBoost && LuckyItemManager::ins) {
        LuckyItemManager::ins->GenerateLuckyItem(LuckyItemType::LuckyStarItemBoost);
        ActiveBoosts::isLuckyStarBoost = false;
    }
    stageFreeze.End();
}

// --- Pauses

void GameController::PauseGame() {
    if (isPreparing() || isPlaying()) gameState = GameState::PAUSE;
    musicController->PauseMusic();
    touches.Forget();
    mainCamera->StopShaking();
    stageFreeze.Begin();
}

void GameController::ResumeGame() {
    const float delay = noteTimeDelay;
    LoadNoteTimeDelayConfig();  // headphones may have come or gone
    if (noteTimeDelay != delay) UpdateTapAreaPosition(0);
    if (gameState == GameState::PAUSE) {
        gameState = GameState::PREPARING;
        if (isCountedIn) {
            StartCountdown(true);
        } else {
            startGame(1);
        }
    }
    const bool isCountingIn = isPreparing() && !countdownRoutine.IsDone();
    if (!isCountingIn) stageFreeze.End();  // the intro, a hint or the ending goes on at once
    if (AdsManager::ins) AdsManager::ins->hideBannerView(false);
}

void GameController::PauseTutorial() {
    if (!isPlaying()) return;
    gameState = GameState::PAUSE_TUTORIAL;
    musicController->PauseMusic();
}

void GameController::ResumeTutorial() {
    if (gameState != GameState::PAUSE_TUTORIAL) return;
    gameState = GameState::PLAYING;
    if (countdownRoutine.IsDone()) musicController->PlayMusic();  // else it is still to begin
}

// --- The screen

void GameController::SetUpCameraAndLayout() {
    FitScreen();
    ResetPlayState();
}

void GameController::FitScreen() {
    const float oldSize = mainCamera->baseCameraSize;
    mainCamera->FitWidth(mapData ? mapData->CameraWidth() : GameConstants::DEFAULT_CAMERA_WIDTH);
    OnScreenSizeChanged(oldSize, mainCamera->baseCameraSize);
    touches.KeepHeld();
}

void GameController::OnScreenSizeChanged(float oldSize, float newSize) {
    const float growth = newSize / oldSize;
    screenScale *= growth;
    bottom1Transform->position.y *= growth;
    topTransform->position.y *= growth;
    UpdateTapAreaPosition(0);
}

void GameController::OnBannerSizeChanged() { UpdateTapAreaPosition(0); }

void GameController::ResetPlayState() {
    resetSpeed();
    ResetPools(true);
    score = combo = countedPassedBoxCount = 0;
    perfectCount = goodCount = coolCount = badCount = missCount = 0;
    mainCamera->UnlockFocusCharacter();
    PlayerSaveData::IncreaseNumberTimePlaySong();
}

void GameController::OnDestroy() {
    if (musicController) musicController->Dispose();
    Time::SetScale(1);  // it may be left in slow motion
}

}  // namespace game
