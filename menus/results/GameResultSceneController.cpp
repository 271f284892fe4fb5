#include "menus/results/GameResultSceneController.h"

#include <vector>

#include "battle/GameController.h"
#include "battle/hud/GameOverController.h"
#include "content/GameStatic.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/characters/SelectedCharacterResource.h"
#include "core/GameConstants.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"
#include "meta/DataTransaction.h"
#include "meta/GameActivityCenter.h"
#include "online/AdsManager.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

bool CanStillGetCharacter() {
    return SelectedCharacterResource::Instance().boyfriends->HasLockedUnlockableCharacter(
        CharacterResourceCollection::BF_PREFIX);
}

bool CanPlay(const Shared<Song>& song) { return song && Scenes::Exists(LevelController::GetSceneGameName()); }

std::vector<BoostType> BoostsToOffer(const LevelController& level) {
    std::vector<BoostType> boosts;
    if (!ActiveBoosts::isHealthBoost) boosts.push_back(BoostType::Health);
    if (!ActiveBoosts::isGhostTapBoost && level.HasGhostTappingItem()) boosts.push_back(BoostType::GhostTap);
    if (!ActiveBoosts::isLuckyStarBoost && level.HasLuckyStarBoostItem()) boosts.push_back(BoostType::LuckyStar);
    return boosts;
}

}  // namespace

void GameResultSceneController::OnCreate() {
    SceneController::OnCreate();
    ins = this;
}

void GameResultSceneController::OnStart() {
    SceneController::OnStart();
    SceneLoading::Instance().EndLoading();
    ShowGameResult();
}

// --- What happened

void GameResultSceneController::ShowGameResult() {
    ShowResultScreen();
    const DataTransaction& play = DataTransaction::Instance();
    GameActivityCenter& activities = GameActivityCenter::Instance();
    if (play.IsWin()) {
        activities.PushActivity(std::make_shared<FinishedGameActivity>(play.matchRecorder));
    } else {
        activities.PushActivity(std::make_shared<LostGameActivity>(play.matchRecorder));
    }
}

void GameResultSceneController::ShowResultScreen() { gGameResult->SetActive(true); }

void GameResultSceneController::ShowWeekClearScreen() {
    const bool isXmas = GameConstants::XMAS_WEEK_CLEAR >= 1 && gWeekClearXmas &&
                        LevelController::ins->currentWeek >= 1 && CanStillGetCharacter();
    (isXmas ? gWeekClearXmas : gWeekClear)->SetActive(true);
    gGameResult->SetActive(false);
}

void GameResultSceneController::ShowGameOverScreen(Animator* animator) {
    if (animator) {
        gGameOver->Get<GameOverController>()->animator = animator;
        animator->object().SetActive(true);
    }
    gGameOver->SetActive(true);
}

// --- Buttons

void GameResultSceneController::OnBtnNextClick() {
    if (!IsLeaving() && LevelController::ins->IsClearWeek()) return ShowWeekClearScreen();
    if (TakeWayOut()) NextLevel();
}

void GameResultSceneController::OnBtnClearWeekClick() {
    if (!TakeWayOut()) return;
    LevelController::ins->ClearWeek();
    NextLevel();
}

void GameResultSceneController::OnBtnHomeClick() {
    if (!TakeWayOut()) return;
    if (LevelController::ins->isCustomSong) LevelController::ins->ResetCustomSong();
    StartRoutine(LeaveToSelection());
}

void GameResultSceneController::OnBtnReplayClick() {
    if (TakeWayOut()) StartRoutine(QuickReplay());
}

// --- The next song

void GameResultSceneController::NextLevel() {
    AudioManager2::Instance().PlaySFX("confirmMenu");
    LevelController& level = *LevelController::ins;
    const bool isTest = level.gameMode == GameMode::CharacterTest || level.gameMode == GameMode::CharacterTestV2;
    const Shared<Song> song = isTest ? nullptr : level.UnlockNextSong();
    if (!CanPlay(song)) return void(StartRoutine(LeaveToSelection()));
    AdsManager::ShowThen(level.IsStoryMode(), [scene = Ref(*this), song] {
        if (scene) scene->GoOnWith(song);
    });
}

// --- Back to the selection

Routine GameResultSceneController::LeaveToSelection() {
    ConfirmGameOver();
    co_yield RealSeconds(GameConstants::LOADING_ANIM_TIME);
    LevelController& level = *LevelController::ins;
    if (TraitsOf(level.gameMode).endsEvent) level.eventId.clear();
    ChangeSceneAfterAdvert(level.GetSelectionScene(), level.IsStoryMode());
}

void GameResultSceneController::ConfirmGameOver() {
    AudioManager2::Instance().StopBGM();
    AudioManager2::Instance().PlaySFX("gameOverEnd");
    if (!gGameOver) return;
    const Ref<Animator> animator = gGameOver->Get<GameOverController>()->animator;
    if (animator) animator->SetTrigger("Confirm");
}

// --- Once more

void GameResultSceneController::ReplayLevel() {
    StartRoutine(CanPlay(LevelController::ins->ReplaySong()) ? Replay() : LeaveToSelection());
}

Routine GameResultSceneController::Replay() {
    SceneLoading::Instance().StartLoading();
    co_yield RealSeconds(GameConstants::LOADING_ANIM_TIME);
    AudioManager2::Instance().StopBGM();
    AdsManager::ShowThen(LevelController::ins->IsStoryMode(), [scene = Ref(*this)] {
        if (scene) scene->NextLevelCorFinish();
    });
}

// A play that still stands behind this scene begins again by itself.
Routine GameResultSceneController::QuickReplay() {
    ConfirmGameOver();
    StartLoadNextLevel();
    co_yield RealSeconds(GameConstants::LOADING_ANIM_TIME);
    if (GameStatic::ins && GameStatic::ins->gameController) {
        GameStatic::ins->gameController->ReplayLevel();
    } else {
        ReplayLevel();
    }
}

void GameResultSceneController::NextLevelCorFinish() {
    const auto boosts = BoostsToOffer(*LevelController::ins);
    if (DataTransaction::Instance().IsWin() || !isReplayPress || boosts.empty()) return AllowActiveScene();
    SceneLoading::Instance().EndLoading();
    ShowBoostItemAutoUse(boosts[Random::Range(0, static_cast<int>(boosts.size()))]);
}

void GameResultSceneController::ShowBoostItemAutoUse(BoostType type) {
    switch (type) {
        case BoostType::Health:
            return itemBoostUseAutoPopup->SetActive(true);
        case BoostType::GhostTap:
            return itemGhostTappingBoostUseAutoPopup->SetActive(true);
        case BoostType::LuckyStar:
            return itemLuckyStarBoostUseAutoPopup->SetActive(true);
        default:
            return;
    }
}

void GameResultSceneController::StartLoadNextLevel() {
    if (nextSceneLoad) return;
    const std::string scene = LevelController::GetSceneGameName();
    SetScreenOrientation(scene);
    nextSceneLoad = Scenes::LoadInBackground(scene);
    nextSceneLoad->activate = false;
}

void GameResultSceneController::AllowActiveScene() { StartRoutine(OpenNextScene()); }

Routine GameResultSceneController::OpenNextScene() {
    StartLoadNextLevel();
    const GameMode mode = LevelController::ins->gameMode;
    if (mode == GameMode::FreePlayLandscape || mode == GameMode::FreePlayNoteUpLandscape) {
        SceneLoading::Instance().StartLoading();
        co_yield RealSeconds(1);  // the screen turns
    }
    nextSceneLoad->activate = true;
}

DESCRIBE(GameResultSceneController,
         BASE(SceneController) FIELDS(gGameResult, gGameOver, gWeekClear, gWeekClearXmas, itemBoostUseAutoPopup,
                                      itemGhostTappingBoostUseAutoPopup, itemLuckyStarBoostUseAutoPopup)
             HANDLERS(ShowGameOverScreen, OnBtnNextClick, OnBtnClearWeekClick, OnBtnHomeClick, OnBtnReplayClick,
                      AllowActiveScene))

}  // namespace game
