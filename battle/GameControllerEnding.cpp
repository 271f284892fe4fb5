#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "battle/hud/PreGameOverController.h"
#include "battle/stage/PlayerHealth2.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/profile/GameClock.h"
#include "content/profile/PlayerSaveData.h"
#include "core/DevLog.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/routines/DelayedAction.h"
#include "engine/base/Format.h"
#include "engine/services/Device.h"
#include "engine/services/Haptics.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "media/AudioManager2.h"
#include "meta/GameActivityCenter.h"
#include "online/AdsManager.h"

namespace game {
namespace {

constexpr float revivalDelay = 0.5f;

// Under which a play is counted.
std::string Progression() {
    const LevelController& level = *LevelController::ins;
    return Format("{0}_song_index_{1}", EnumName(level.gameMode), level.currentSongId);
}

Shared<AnimatorController> MovesOf(const Ref<Character>& singer) {
    return singer && singer->animator ? singer->animator->controller : nullptr;
}

void ShowBanner() {
    if (AdsManager::ins) AdsManager::ins->showBannerView(false);
}

}  // namespace

// --- The song is over

// Boosts and revivals can carry even those to the end who have hit nothing: they have lost, and no notes are left for
// another revival.
void GameController::FinishSong() {
    isRevivable = GetAccuracy() > 0 || Health::notDie;
    if (!isRevivable) PreGameOver();  // which changes nothing where nobody can lose
    HasEnded() ? health.RunOut() : EndSong();
}

void GameController::EndSong() {
    if (HasEnded()) return;
    gameState = GameState::PRE_GAME_OVER;
    musicController->PauseMusic();
    ReturnNotes();  // one that is still held counts
    ReportProgressionComplete();
    LevelController& level = *LevelController::ins;
    level.EndSong();
    level.AddScore(score);
    if (!PlayerSaveData::isTutorialPlay) {
        RecordFinishedGame();
        KeepWin();
    }
    const bool isLate = GameConstants::ADJUST_LATENCY_ENABLE > 0 && Device::IsBluetoothAudioConnected() &&
                        songID != Song::TutorialId && level.CanShowRecommendAdjustLatencyAudioDialog();
    if (!PlayerSaveData::isTutorialPlay && isLate && !PlayerSaveData::IsShowDialogAdjustLatencyAudio()) {
        AppendAnimation("maps/TutorialAdjustLatencyAudioCanvas");
        PlayerSaveData::SetShowDialogAdjustLatencyAudio(true);
    }
    const bool isStoryOver = level.IsClearWeek() && !level.isTryWeek && level.GetNextWeekId(level.currentWeek).empty();
    if (isStoryOver) AppendAnimation("maps/StoryEnd");
    ShowEnding(mapData->listEndAnimation, "maps/TutorialWinDialogCanvas", &GameController::FinishSongAfterAnimations);
}

// Before the closing lines and adverts, in which the game may be closed.
void GameController::KeepWin() {
    LevelController& level = *LevelController::ins;
    GrantCoinBonus(PlayResult::WIN);
    DataTransaction::Instance().weekCoinBonus = level.IsClearWeek() ? level.ClearWeek() : 0;
    level.KeepEventWeek();
    Preferences::Save();
}

void GameController::ShowEnding(const std::vector<Ref<Object>>& list, const char* tutorialDialog,
                                void (GameController::*next)()) {
    if (std::exchange(PlayerSaveData::isTutorialPlay, false)) {
        AppendAnimation(tutorialDialog);
        isTutorialFinished = true;
    }
    mainCamera->FocusCharacter(nullptr);
    stageShow.Begin(list, [=, this] { (this->*next)(); });
}

void GameController::AppendAnimation(const char* path) {
    if (const auto canvas = Resources::Load<Template>(path)) {
        stageShow.Append(Instantiate(canvas->Root(), &mapData->object()));
    }
}

void GameController::FinishSongAfterAnimations() {
    AudioManager2::Instance().StopBGM();
    if (mapData->musicInst) AudioManager2::Instance().PlayBGMusicTemp(mapData->musicInst, true);
    ShowBanner();
    if (!TraitsOf(LevelController::ins->gameMode).hasAdvertBeforeResult) return GoToWinResult();
    AdsManager::ShowThen(true, [self = Ref(this)] {
        if (self) self->GoToWinResult();
    });
}

void GameController::GoToWinResult() { GoToResultScreen(PlayResult::WIN); }

// --- The health has run out. PreGameOverController shows once more what has cost it, StageShow what the stage has for
// a loss, and GameOverController the panel. Then ReplayGame offers to go on, and ends in Revival or in gameOver.

void GameController::PreGameOver() {
    if (HasEnded() || IsLesson()) return;
    DevLog::Log("PreGameOver");
    gameState = GameState::GAME_OVER;
    musicController->PauseMusic();
    AudioManager2::Instance().PlaySFX("recordStops");
    ReportProgressionFail();
    Haptics::Play(Haptic::Failure);
    StartRoutine(ReplayDeath());
}

Routine GameController::ReplayDeath() {
    if (PreGameOverController::Instance) co_yield NextFrame{};  // what has cost the health is written down after that
    if (!PreGameOverController::Instance) co_return StartLoseSequence();
    PreGameOverController::Instance->PreGameOver([this] { StartLoseSequence(); });
}

void GameController::StartLoseSequence() {
    healthBar->UpdateBar(false);
    ReturnNotes();
    ShowEnding(mapData->listLoseAnimation, "maps/TutorialLoseDialogCanvas", &GameController::FinishLoseSequence);
}

void GameController::FinishLoseSequence() {
    AudioManager2::Instance().StopBGM();
    if (isTutorialFinished) return GoToResultScreen(PlayResult::LOSE);
    ShowGameOver();
}

void GameController::ShowGameOver() {
    if (IsLeaving()) return;  // the player has left meanwhile
    gameState = GameState::GAME_OVER;
    mainCamera->FocusCharacter(nullptr);
    gameUI->ShowGameOverScreen(mapData->animCustomGameOver.Get());
    if (TraitsOf(LevelController::ins->gameMode).allowsBanner) ShowBanner();
}

void GameController::CheckAndShowRevivalPopup() {
    if (!isRevivable || LevelController::ins->numRevival >= GameConstants::MAX_REVIVALS) return gameOver();
    gameUI->ShowReplayScreen();
}

void GameController::Revival(bool half) {
    if (gameState != GameState::GAME_OVER || !revivalRoutine.IsDone()) return;
    ++LevelController::ins->numRevival;
    gameUI->EndAnimation();  // the bars went with the play
    healthBar->SetPlayerHealth(GetRevivalHealth(half));
    if (PlayerHealth2::ins) PlayerHealth2::ins->RecoverFull();
    const float time = musicController->GetCurrentTimePlay() - GameConstants::REVIVAL_REWIND_TIME;
    musicController->SetTimePlayMusic(std::max(time, musicController->currentSong->startTime));
    revivalRoutine = StartRoutine(DelayedAction::Run(revivalDelay, [this] { ResumeAfterRevival(); }));
}

float GameController::GetRevivalHealth(bool half) const {
    return half ? healthBar->MAX_HEALTH / 2 : healthBar->MAX_HEALTH;
}

void GameController::ResumeAfterRevival() {
    if (gameState != GameState::GAME_OVER) return;  // the player has left meanwhile
    const float time = musicController->GetCurrentTimePlay();
    health.unDyingUntilTime = time + GameConstants::REVIVAL_SHIELD_TIME;
    ReturnNotes();
    musicController->DebugSeekNoteToTime(time);
    musicController->SetCanGenerateNextNote(true);
    RepositionNotes();
    gameState = GameState::PREPARING;
    startGame(0);
}

void GameController::gameOver() {
    if (gameState == GameState::PRE_GAME_OVER || !revivalRoutine.IsDone()) return;
    LevelController::ins->AddScore(score);
    GoToResultScreen(PlayResult::LOSE);
}

// --- The result

void GameController::GoToResultScreen(PlayResult result) {
    const auto way = EndPlay();
    if (!way) return;
    if (isTutorialFinished) return way->Open(sceneNames().SCENE_HOME);
    StoreResult(result);
    const ModeTraits& traits = TraitsOf(LevelController::ins->gameMode);
    if (traits.isLandscape) way->Cover();  // the stage doesn't fit the screen that is turned back for the result
    way->Open(sceneNames().*traits.result);
}

void GameController::StoreResult(PlayResult result) {
    if (result != PlayResult::WIN) {  // a win has been written down and paid when the song was over
        FillMatchRecord();
        GrantCoinBonus(result);
    }
    matchRecorder->isWin = result == PlayResult::WIN;
    DataTransaction& transaction = DataTransaction::Instance();
    transaction.perfectCount = perfectCount;
    transaction.goodCount = goodCount;
    transaction.coolCount = coolCount;
    transaction.badCount = badCount;
    transaction.missCount = missCount;
    transaction.gameAccuracy = GetAccuracy();
    transaction.topPercent = GetTopPercent();
    transaction.matchRecorder = matchRecorder;
    transaction.gameResult = result;
    transaction.playerMoves = MovesOf(mapData->myPlayer);
    transaction.opponentMoves = MovesOf(mapData->opPlayer);
}

void GameController::GrantCoinBonus(PlayResult result) {
    const bool isPaid = GameConstants::IS_COIN_SYSTEM_ENABLED != 0 && !LevelController::ins->isBotPlay;
    const int coins = DataTransaction::Instance().coinBonus = isPaid ? GetCoinBonus(result) : 0;
    if (coins != 0) PlayerSaveData::AddCoin(coins);
}

int GameController::GetCoinBonus(PlayResult result) const {
    const LevelController& level = *LevelController::ins;
    const int* usual = TraitsOf(level.gameMode).coinBonus;
    if (result != PlayResult::WIN || !usual) return 0;
    const int coins = level.GetCurrentSong()->GetCoinBonus(level.gameDifficultMode);
    const auto whole = static_cast<float>(coins == -1 ? *usual : coins);
    return static_cast<int>(std::round(whole * musicController->ChosenShare()));
}

void GameController::FillMatchRecord() {
    const LevelController& level = *LevelController::ins;
    SongPlayRecord& record = *matchRecorder;
    record.SetGameMode(level.gameMode);
    record.isClearWeek = level.IsClearWeek();
    record.isTryWeek = level.isTryWeek;
    record.score = score;
    record.perfectCount = perfectCount;
    record.goodCount = goodCount;
    record.coolCount = coolCount;
    record.missCount = missCount;
    record.accuracy = GetAccuracy();
    record.topPercent = GetTopPercent();
    record.date = GameClock::Now();
}

void GameController::RecordFinishedGame() {
    FillMatchRecord();
    PushFinishedActivity();
}

void GameController::PushFinishedActivity() {
    DevLog::Log("PushFinishedGameActivity: ", matchRecorder->ToString());
    GameActivityCenter::Instance().PushActivity(std::make_shared<FinishedGameActivity>(matchRecorder));
}

void GameController::PushLostActivity() {
    FillMatchRecord();
    matchRecorder->isWin = false;
    GameActivityCenter::Instance().PushActivity(std::make_shared<LostGameActivity>(matchRecorder));
}

void GameController::ReportPlayStart() const {
    GameEventTrackers::Instance().customGameEvent.OnLevelStarted(Progression());
}
void GameController::ReportProgressionFail() const {
    GameEventTrackers::Instance().customGameEvent.OnLevelFailed(Progression(), score);
}
void GameController::ReportProgressionComplete() const {
    GameEventTrackers::Instance().customGameEvent.OnLevelCompleted(Progression(), score);
}

// --- The ways out

Shared<WayOut> GameController::EndPlay() {
    auto way = TakeWayOut();
    if (!way) return nullptr;
    if (gameState == GameState::GAME_OVER) PushLostActivity();  // also of who leaves, or starts again, without a result
    gameState = GameState::PRE_GAME_OVER;
    musicController->PauseMusic();
    ActiveBoosts::ResetAll();
    return way;
}

void GameController::NextLevel() {
    const auto way = EndPlay();
    if (!way) return;
    const auto song = LevelController::ins->UnlockNextSong();
    if (song) {
        GoOnWith(song, way);
    } else {
        Leave(way);
    }
}

// The play before it has ended, and can't go on.
void GameController::OnSongGivenUp(Shared<WayOut> way) {
    if (HasEnded()) Leave(way);
}

void GameController::OnBtnNextClick() {
    if (LevelController::ins->IsClearWeek()) {
        gameUI->ShowWeekClearScreen();
    } else {
        NextLevel();
    }
}

void GameController::OnBtnClearWeekClick() { NextLevel(); }

void GameController::PreviousLevel() {
    const bool isScoreAdded = gameState == GameState::PRE_GAME_OVER;
    const auto way = EndPlay();
    if (!way) return;
    if (!isScoreAdded) LevelController::ins->AddScore(score);
    PlayOrLeave(LevelController::ins->PreviousSong(), way);
}

void GameController::ReplayLevel() {
    if (const auto way = EndPlay()) PlayOrLeave(LevelController::ins->ReplaySong(), way);
}

void GameController::PlayOrLeave(const Shared<Song>& song, Shared<WayOut> way) {
    if (!song) return Leave(way);
    const std::string scene = LevelController::GetSceneGameName();
    way->Load(scene);
    StartRoutine(LeaveAfterAdvert(way, true, [=] { way->Open(scene); }));
}

void GameController::replay() {
    ResetPlayState();
    musicController->SetCanStartGame(true);
}

void GameController::GoToHome() {
    if (const auto way = EndPlay()) Leave(way);
}

void GameController::Leave(Shared<WayOut> way) {
    ShowBanner();
    ReturnToSelection(way, true);
}

void GameController::ReloadScene() {
    const auto way = EndPlay();
    if (!way) return;
    AudioManager2::Instance().StopBGM();
    way->Open(LevelController::GetSceneGameName());
}

void GameController::DebugNextGame(int songIndex) {
    const auto way = EndPlay();
    if (!way) return;
    const SongList& songs = LevelController::ins->listSong;
    if (songIndex < 0 || songIndex >= std::ssize(songs)) return Leave(way);
    GoOnWith(songs[static_cast<std::size_t>(songIndex)], way);
}

}  // namespace game
