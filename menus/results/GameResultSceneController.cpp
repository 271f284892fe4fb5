/*
 * Shows the result of a play and leads on to the next song, back to the selection or to a replay.
 * Each way out begins with TakeWayOut, and a handler that gets none does nothing more. The way is
 * then passed from step to step until another scene is opened. On a replay an offer may come in
 * between; replay_ holds the way until AllowActiveScene takes it up.
 */
#include "menus/results/GameResultSceneController.h"

#include "battle/hud/GameOverController.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/characters/SelectedCharacterResource.h"
#include "core/GameConstants.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"
#include "meta/DataTransaction.h"
#include "online/AdsManager.h"
#include "ui/SceneLoading.h"

namespace game {
namespace {

bool CanStillGetCharacter() {
    return SelectedCharacterResource::Instance().boyfriends->HasLockedUnlockableCharacter(
        CharacterResourceCollection::BF_PREFIX);
}

// Also covers a missing song; both callers then go back to the selection.
bool CanPlay(const Shared<Song>& song) { return song && Scenes::Exists(LevelController::GetSceneGameName()); }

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

bool GameResultSceneController::CanStay() const {
    const LevelController& level = *LevelController::ins;
    return level.IsStoryMode() || level.gameMode == GameMode::EventMode;
}

// --- What happened

void GameResultSceneController::ShowGameResult() { gGameResult->SetActive(true); }

void GameResultSceneController::ShowWeekClearScreen() {
    // The special screen needs all four: the constant at 1 or more, the object set in the scene, a
    // week from 1 on and a character still to be had. Otherwise the ordinary one is shown.
    const bool isXmas = GameConstants::XMAS_WEEK_CLEAR >= 1 && gWeekClearXmas &&
                        LevelController::ins->currentWeek >= 1 && CanStillGetCharacter();
    (isXmas ? gWeekClearXmas : gWeekClear)->SetActive(true);
    gGameResult->SetActive(false);
}

void GameResultSceneController::ShowGameOverScreen(Animator* animator) {
    if (animator) {
        // Handed over before gGameOver becomes active, so that the controller has it from the
        // start; ConfirmGameOver reads the same field later.
        gGameOver->Get<GameOverController>()->animator = animator;
        animator->object().SetActive(true);
    }
    gGameOver->SetActive(true);
}

// --- Buttons

void GameResultSceneController::OnBtnNextClick() {
    // The way out is not taken here, so the button of the week screen can still take it. When the
    // scene is already being left, that screen is not opened any more.
    if (!IsLeaving() && LevelController::ins->IsClearWeek()) return ShowWeekClearScreen();
    if (const auto way = TakeWayOut()) NextLevel(way);
}

void GameResultSceneController::OnBtnClearWeekClick() {
    if (const auto way = TakeWayOut()) NextLevel(way);
}

void GameResultSceneController::OnBtnHomeClick() {
    const auto way = TakeWayOut();
    if (!way) return;
    // Comes after the check above, so the custom song is kept if this click does not lead out.
    if (LevelController::ins->isCustomSong) LevelController::ins->ResetCustomSong();
    LeaveToSelection(way);
}

void GameResultSceneController::OnBtnReplayClick() {
    if (const auto way = TakeWayOut()) ReplayLevel(way);
}

// --- The next song

void GameResultSceneController::NextLevel(Shared<WayOut> way) {
    AudioManager2::Instance().PlaySFX("confirmMenu");
    LevelController& level = *LevelController::ins;
    const bool isTest = level.gameMode == GameMode::CharacterTest || level.gameMode == GameMode::CharacterTestV2;
    // A character test unlocks nothing: its null song fails CanPlay and leads back to the
    // selection.
    const Shared<Song> song = isTest ? nullptr : level.UnlockNextSong();
    if (!CanPlay(song)) return LeaveToSelection(way);
    // The callback may run after this scene is gone, hence the check of scene; song and way are
    // captured as copies and stay alive with it.
    AdsManager::ShowThen(level.IsStoryMode(), [=, scene = Ref(*this)] {
        if (scene) scene->GoOnWith(song, way);
    });
}

// --- Back to the selection

void GameResultSceneController::LeaveToSelection(Shared<WayOut> way) {
    ConfirmGameOver();
    ReturnToSelection(way, LevelController::ins->IsStoryMode());
}

void GameResultSceneController::ConfirmGameOver() {
    AudioManager2::Instance().PlaySFX("gameOverEnd");
    if (!gGameOver) return;
    const Ref<Animator> animator = gGameOver->Get<GameOverController>()->animator;
    // Without an animator only the sound is played.
    if (animator) animator->SetTrigger("Confirm");
}

// --- Once more

void GameResultSceneController::ReplayLevel(Shared<WayOut> way) {
    if (!CanPlay(LevelController::ins->ReplaySong())) return LeaveToSelection(way);
    // The scene is requested before the advert, but only OpenReplay opens it.
    way->Load(LevelController::GetSceneGameName());
    StartRoutine(LeaveAfterAdvert(way, LevelController::ins->IsStoryMode(), [=, scene = Ref(*this)] {
        if (scene) scene->OfferBoost(way);
    }));
}

// To who has lost, if the scene has offers.
void GameResultSceneController::OfferBoost(Shared<WayOut> way) {
    // Set before anything else, because AllowActiveScene needs it, whether it is called below or
    // later as a handler.
    replay_ = way;
    const auto boosts = BoostsToOffer();
    if (DataTransaction::Instance().IsWin() || boosts.empty()) return AllowActiveScene();
    // The offer has to be visible; OpenReplay covers the screen again.
    way->Uncover();
    AudioManager2::Instance().PlayBGM();
    // The upper bound is excluded: three boosts give an index from 0 to 2. The empty list was
    // dealt with above.
    ShowBoostItemAutoUse(boosts[Random::Range(0, static_cast<int>(boosts.size()))]);
}

std::vector<BoostType> GameResultSceneController::BoostsToOffer() const {
    const LevelController& level = *LevelController::ins;
    std::vector<BoostType> boosts;
    const auto add = [&](BoostType type, bool isInUse) {
        // A boost counts only if it is not in use yet and the scene has a popup for it.
        if (!isInUse && OfferOf(type)) boosts.push_back(type);
    };
    // Health depends on no item of the level, unlike the other two. If it is in use and the level
    // has only the lucky star item, LuckyStar alone can be offered.
    add(BoostType::Health, ActiveBoosts::isHealthBoost);
    if (level.HasGhostTappingItem()) add(BoostType::GhostTap, ActiveBoosts::isGhostTapBoost);
    if (level.HasLuckyStarBoostItem()) add(BoostType::LuckyStar, ActiveBoosts::isLuckyStarBoost);
    return boosts;
}

Object* GameResultSceneController::OfferOf(BoostType type) const {
    switch (type) {
        case BoostType::Health:
            return itemBoostUseAutoPopup.Get();
        case BoostType::GhostTap:
            return itemGhostTappingBoostUseAutoPopup.Get();
        case BoostType::LuckyStar:
            return itemLuckyStarBoostUseAutoPopup.Get();
        default:
            return nullptr;
    }
}

void GameResultSceneController::ShowBoostItemAutoUse(BoostType type) {
    if (Object* offer = OfferOf(type)) offer->SetActive(true);
}

void GameResultSceneController::AllowActiveScene() {
    // The exchange empties replay_, so a second call, or one without a replay waiting, does
    // nothing.
    if (const auto way = std::exchange(replay_, nullptr)) StartRoutine(OpenReplay(way));
}

Routine GameResultSceneController::OpenReplay(Shared<WayOut> way) {
    const std::string scene = LevelController::GetSceneGameName();
    // Covered before the orientation changes, so that the turn happens out of sight.
    way->Cover();
    SetScreenOrientation(scene);
    if (TraitsOf(LevelController::ins->gameMode).isLandscape) co_yield RealSeconds(1);  // until it has settled
    way->Open(scene);
}

DESCRIBE(GameResultSceneController,
         BASE(SceneController) FIELDS(gGameResult, gGameOver, gWeekClear, gWeekClearXmas, itemBoostUseAutoPopup,
                                      itemGhostTappingBoostUseAutoPopup, itemLuckyStarBoostUseAutoPopup)
             HANDLERS(ShowGameOverScreen, OnBtnNextClick, OnBtnClearWeekClick, OnBtnHomeClick, OnBtnReplayClick,
                      AllowActiveScene))

}  // namespace game
