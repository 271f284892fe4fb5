#include "battle/stage/AnimationTool.h"

#include <optional>
#include <utility>

#include "battle/GameController.h"
#include "battle/UpperRooms.h"
#include "battle/hud/PreGameOverController.h"
#include "battle/stage/PlayerHealth2.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/text/FormatUtil.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "media/AudioManager2.h"
#include "meta/GameActivityCenter.h"

namespace game {
namespace {

// Nothing outside of a play.
GameController* Play() { return GameController::THIS.Get(); }
MapData* Stage() { return Play() ? Play()->mapData.Get() : nullptr; }
BattleCamera* View() { return Play() ? Play()->mainCamera.Get() : nullptr; }
HealthBar* Bar() { return Play() ? Play()->healthBar.Get() : nullptr; }

bool IsSwapped() { return LevelController::ins && LevelController::ins->isSwapCharacter; }

bool CanChangeHealth() {
    return Bar() && !(LevelController::ins && LevelController::ins->IsIgnoreHealthChangeFromTool());
}

// What is lost by the stage's doing is nobody's mistake.
void ChangeHealth(float change, int floor) {
    Play()->health.DecreaseHP(-change, floor);
    if (PreGameOverController::Instance) PreGameOverController::Instance->gameOverReason = GameOverReason::NONE;
}

void ChangeBfSide(float change, int floor) {
    if (!CanChangeHealth()) return;
    if (IsSwapped()) change = -change;
    if (change < 0) change *= Play()->health.bfDamageReceivedRatio;
    ChangeHealth(change, floor);
}

void ChangeBfSideByShare(float share, int floor) {
    if (!CanChangeHealth()) return;
    const float change = Bar()->currentHealth * share;
    ChangeHealth(IsSwapped() ? -change : change, floor);
}

int StageFloor() { return Stage() ? Stage()->minHPRemainWhenEnemyDamage : 0; }

Character* PlayersCharacter(const MapData& stage) { return (IsSwapped() ? stage.opPlayer : stage.myPlayer).Get(); }
Character* OpponentsCharacter(const MapData& stage) { return (IsSwapped() ? stage.myPlayer : stage.opPlayer).Get(); }

void ChangeMovements(Character* character, Shared<AnimatorController> movements) {
    if (character) character->ChangeAnimator(std::move(movements));
}

// Calls a function for a value that changes within some seconds.
template <class Target>
void Change(std::string_view text, Target* target, void (Target::*set)(float value, float seconds)) {
    const auto numbers = FormatUtil::ParseNumbers<2>(text, ':');
    if (target && numbers) (target->*set)((*numbers)[0], (*numbers)[1]);
}

void Shake(std::string_view text, void (BattleCamera::*shake)(const std::string& stage, const std::string& camera)) {
    const auto parts = Split(text, ':');
    if (View() && parts.size() == 2) (View()->*shake)(parts[0], parts[1]);
}

std::optional<Vector3> RandomBetween(std::string_view text) {
    const auto corners = Split(text, ':');
    if (corners.size() < 2) return std::nullopt;
    const auto from = FormatUtil::ParseNumbers<3>(corners[0], ','), to = FormatUtil::ParseNumbers<3>(corners[1], ',');
    if (!from || !to) return std::nullopt;
    Vector3 drawn;
    for (std::size_t i = 0; i < 3; ++i) drawn[static_cast<int>(i)] = Random::Range((*from)[i], (*to)[i]);
    return drawn;
}

Object* FindOnStage(std::string_view path) { return Stage() ? Stage()->object().Find(path) : nullptr; }

}  // namespace

void AnimationTool::ChangeBfHealth(float change) { ChangeBfSide(change, Health::noFloor); }
void AnimationTool::ChangeBfHealthHasMinHp(float change) { ChangeBfSide(change, StageFloor()); }
void AnimationTool::ChangeBfHealthPercent(float share) { ChangeBfSideByShare(share, Health::noFloor); }
void AnimationTool::ChangeBfHealthPercentHasMinHp(float share) { ChangeBfSideByShare(share, StageFloor()); }

void AnimationTool::ChangeMainPlayerHealth(int change) {
    if (!CanChangeHealth()) return;
    if (change < 0) change = Truncate<int>(static_cast<float>(change) * Play()->health.bfDamageReceivedRatio);
    ChangeHealth(static_cast<float>(change), Health::noFloor);
}
void AnimationTool::ChangeMainPlayerHealth(float change) {
    if (!CanChangeHealth()) return;
    if (change < 0) change *= Play()->health.bfDamageReceivedRatio;
    ChangeHealth(change, Health::noFloor);
}

void AnimationTool::ChangeMainPlayerHealthPercent(float share) {
    if (auto* bar = Bar()) bar->SetPlayerHealth(bar->currentHealth * share);
}
void AnimationTool::SetPlayerHealth(float health) {
    if (auto* bar = Bar()) bar->SetPlayerHealth(health);
}
void AnimationTool::SetPlayerMaxHealth(float health) {
    if (auto* bar = Bar()) bar->SetMaxHealth(health);
}
void AnimationTool::ChangeHealthIncreaseRatio(float ratio) {
    if (auto* bar = Bar()) bar->ChangeHealthIncreaseRatio(ratio);
}
void AnimationTool::ResetHealthIncreaseRatio() {
    if (auto* bar = Bar()) bar->ResetHealthIncreaseRatio();
}
void AnimationTool::SetPlayerHealth2(int health) {
    if (PlayerHealth2::ins) PlayerHealth2::ins->SetHP(health);
}
void AnimationTool::ChangePlayerHealth2(int change) {
    if (PlayerHealth2::ins) PlayerHealth2::ins->Change(change);
}

void AnimationTool::ChangeEnemyDamage(float damage) {
    if (auto* stage = Stage()) stage->enemyDamage = damage;
}
void AnimationTool::ChangeMinHPRemainWhenEnemyDamage(int health) {
    if (auto* stage = Stage()) stage->minHPRemainWhenEnemyDamage = health;
}
void AnimationTool::ChangeHPReduceWhenMissNote(float damage) {
    if (auto* play = Play()) play->health.damageReceivedWhenMissNote = damage;
}
void AnimationTool::ResetHPReduceWhenMissNote() {
    if (auto* play = Play()) play->health.ResetHpReduceWhenMissNote(LevelController::ins->gameDifficultMode);
}
void AnimationTool::ChangeHPReduceWhenPressWrongNote(float damage) {
    if (auto* play = Play()) play->health.damageReceivedWhenPressWrongNote = damage;
}
void AnimationTool::ResetHPReduceWhenPressWrongNote() {
    if (auto* play = Play()) play->health.ResetHPReduceWhenPressWrong(LevelController::ins->gameDifficultMode);
}
void AnimationTool::ChangeHpBonusByLongNoteRatio(float ratio) {
    if (auto* play = Play()) play->health.hpBonusByLongNoteRatio = ratio;
}
void AnimationTool::ResetHpBonusByLongNoteRatio() {
    ChangeHpBonusByLongNoteRatio(GameConstants::HP_BONUS_BY_LONG_NOTE_RATIO);
}

void AnimationTool::AddGameScore(int points) {
    if (auto* play = Play()) play->updateScore(play->score + points);
}
void AnimationTool::AddGameScore(float factor) {
    if (auto* play = Play()) play->updateScore(Truncate<int>(static_cast<float>(play->score) * factor));
}

void AnimationTool::AddScrollSpeed(std::string_view text) { Change(text, Play(), &GameController::AddScrollSpeed); }
void AnimationTool::ChangeScrollSpeed(std::string_view text) {
    Change(text, Play(), &GameController::ChangeScrollSpeed);
}
void AnimationTool::SetCameraZoom(std::string_view text) { Change(text, View(), &BattleCamera::SetCameraZoom); }
void AnimationTool::SetMapZoom(std::string_view text) { Change(text, View(), &BattleCamera::SetMapZoom); }
void AnimationTool::ScreenShakePosition(std::string_view text) { Shake(text, &BattleCamera::ScreenShakePosition); }
void AnimationTool::ScreenShakeRotation(std::string_view text) { Shake(text, &BattleCamera::ScreenShakeRotation); }
void AnimationTool::ScreenShakeScale(std::string_view text) { Shake(text, &BattleCamera::ScreenShakeScale); }

void AnimationTool::FocusCharacter(int who) {
    const MapData* stage = Stage();
    if (!stage || !View()) return;
    View()->FocusCharacter(who == 0   ? stage->girlFriendPlayer.Get()
                           : who == 1 ? PlayersCharacter(*stage)
                                      : OpponentsCharacter(*stage));
}
void AnimationTool::FocusGameObject(Object* target) {
    if (auto* view = View()) view->FocusObject(target);
}
void AnimationTool::UnFocusGameObjectIn(float seconds) {
    if (auto* view = View()) view->SetTimeCameraFocusObject(seconds);
}
void AnimationTool::LockFocusCharacter() {
    if (auto* view = View()) view->LockFocusCharacter();
}
void AnimationTool::UnlockFocusCharacter() {
    if (auto* view = View()) view->UnlockFocusCharacter();
}
void AnimationTool::ChangeTapArea(Object* tapArea) {
    if (auto* play = Play()) play->ChangeTapArea(tapArea);
}

void AnimationTool::RandomPosition(std::string_view text) {
    if (const auto drawn = RandomBetween(text)) object().SetWorldPosition(*drawn);
}
void AnimationTool::RandomRotation(std::string_view text) {
    if (const auto drawn = RandomBetween(text)) object().rotation = *drawn;
}

void AnimationTool::ChangeMyPlayer(Shared<AnimatorController> movements) {
    if (auto* stage = Stage()) ChangeMovements(PlayersCharacter(*stage), std::move(movements));
}
void AnimationTool::ChangeOpponentPlayer(Shared<AnimatorController> movements) {
    if (auto* stage = Stage()) ChangeMovements(OpponentsCharacter(*stage), std::move(movements));
}
void AnimationTool::ChangeGirlfriendPlayer(Shared<AnimatorController> movements) {
    if (auto* stage = Stage()) ChangeMovements(stage->girlFriendPlayer.Get(), std::move(movements));
}

void AnimationTool::ChangeMyPlayerInMap(Object* character) {
    if (auto* stage = Stage(); stage && character) stage->ChangeMyPlayerInMap(character);
}
void AnimationTool::ChangeMyPlayerInMap(std::string_view path) { ChangeMyPlayerInMap(FindOnStage(path)); }
void AnimationTool::ChangeOpPlayerInMap(Object* character) {
    if (auto* stage = Stage(); stage && character) stage->ChangeOpPlayerInMap(character);
}
void AnimationTool::ChangeOpPlayerInMap(std::string_view path) { ChangeOpPlayerInMap(FindOnStage(path)); }
void AnimationTool::ChangeGirlFriendInMap(Object* character) {
    if (auto* stage = Stage(); stage && character) stage->ChangeGirlfriendInMap(character);
}
void AnimationTool::ChangeCustomGameOver(Animator* animator) {
    if (auto* stage = Stage()) stage->animCustomGameOver = animator;
}

void AnimationTool::MappingNote(Shared<NoteMappingData> mapping) {
    const MapData* stage = Stage();
    if (!stage || Play()->isUseCustomMap || !mapping || !stage->noteMappingData) return;
    stage->noteMappingData->AddRuntime(mapping->list);
    if (const auto& chart = Play()->musicController->levelData) chart->ProcessData();  // not there yet in an intro
}
void AnimationTool::ShowTextGameController(int seconds) {
    if (auto game = Scenes::Find<ITextGame>()) game->Play(seconds);
}
void AnimationTool::NextLevel() {
    if (auto* play = Play()) play->NextLevel();
}
void AnimationTool::GoToHome() {
    if (auto* play = Play()) play->GoToHome();
}
void AnimationTool::ChangeListSongWeekStoryMode(std::string_view change) {
    LevelController* level = LevelController::ins.Get();
    if (!level || !level->IsStoryMode()) return;
    level->ChangeListSongWeek(change);
    level->needUpdateListSong = true;
}
void AnimationTool::UnlockWeekStoryMode(std::string_view weekId) {
    PlayerSaveData::SetWeekUnlock(GameMode::StoryMode, weekId, 1);
}
void AnimationTool::UnlockWeekStoryModeNoteUp(std::string_view weekId) {
    PlayerSaveData::SetWeekUnlock(GameMode::StoryModeNoteUp, weekId, 1);
}

void AnimationTool::PlaySound(Shared<AudioClip> clip) { AudioManager2::Instance().PlaySFX(std::move(clip)); }
void AnimationTool::PlayBGMusic(Shared<AudioClip> clip) {
    if (clip) {
        AudioManager2::Instance().PlayBGMusic(std::move(clip), true);
    } else {
        AudioManager2::Instance().StopBGM();
    }
}
void AnimationTool::FireActionEvent(Shared<ActionEvent> event) {
    if (event) GameActivityCenter::Instance().PushActivity(std::make_shared<ActionEventActivity>(std::move(event)));
}

DESCRIBE(AnimationTool,
         BASE(Component)
             HANDLERS(ChangeBfHealth, ChangeBfHealthHasMinHp, ChangeBfHealthPercent, ChangeBfHealthPercentHasMinHp,
                      ChangeMainPlayerHealthPercent, SetPlayerHealth, SetPlayerMaxHealth, ChangeHealthIncreaseRatio,
                      ResetHealthIncreaseRatio, SetPlayerHealth2, ChangePlayerHealth2, ChangeEnemyDamage,
                      ChangeMinHPRemainWhenEnemyDamage, ChangeHPReduceWhenMissNote, ResetHPReduceWhenMissNote,
                      ChangeHPReduceWhenPressWrongNote, ResetHPReduceWhenPressWrongNote, ChangeHpBonusByLongNoteRatio,
                      ResetHpBonusByLongNoteRatio, AddScrollSpeed, ChangeScrollSpeed, SetCameraZoom, SetMapZoom,
                      ScreenShakePosition, ScreenShakeRotation, ScreenShakeScale, FocusCharacter, FocusGameObject,
                      UnFocusGameObjectIn, LockFocusCharacter, UnlockFocusCharacter, ChangeTapArea, RandomPosition,
                      RandomRotation, ChangeMyPlayer, ChangeOpponentPlayer, ChangeGirlfriendPlayer,
                      ChangeGirlFriendInMap, ChangeCustomGameOver, MappingNote, ShowTextGameController, NextLevel,
                      GoToHome, ChangeListSongWeekStoryMode, UnlockWeekStoryMode, UnlockWeekStoryModeNoteUp, PlaySound,
                      PlayBGMusic, FireActionEvent) HANDLER(ChangeMainPlayerHealth, void(int))
                 HANDLER(ChangeMainPlayerHealth, void(float)) HANDLER(AddGameScore, void(int))
                     HANDLER(AddGameScore, void(float)) HANDLER(ChangeMyPlayerInMap, void(Object*))
                         HANDLER(ChangeMyPlayerInMap, void(std::string_view))
                             HANDLER(ChangeOpPlayerInMap, void(Object*))
                                 HANDLER(ChangeOpPlayerInMap, void(std::string_view)))

}  // namespace game
