#include "modes/gun/ShottingGameController.h"

#include <algorithm>
#include <cmath>

#include "battle/rules/NoteTiming.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"

namespace game {
namespace {

Shared<Template> FindGun(const std::string& id) {
    return Files::IsPlainName(id) ? Resources::Load<Template>("Prefabs/Guns/" + id) : nullptr;
}

}  // namespace

void ShottingGameController::OnStart() {
    GameController::OnStart();
    LevelController::ins->gameMode = GameMode::FreePlayShottingGame;
}

// --- The line: it is there, but only the sight is seen

float ShottingGameController::CalculateTapAreaPositionY() const { return GameConstants::SHOOTING_TAP_LINE_Y; }

void ShottingGameController::UpdateTapAreaPosition(float seconds) {
    if (gun_) MoveYInWorld(gun_->gunSightTrans, HeightOnScreen(tapAreaPositionY), seconds);
    GameController::UpdateTapAreaPosition(seconds);
}

void ShottingGameController::OnMapReady(MapData& stage) {
    if (stage.tapArea && stage.tapArea->Parent()) stage.tapArea->SetActive(false);
    stage.tapArea = nullptr;
}

void ShottingGameController::OnTapAreaChanged() {
    for (Drawable* part : tTapArea->GetAllInChildren<Drawable>(Search::IncludeInactive)) part->SetEnabled(false);
}

void ShottingGameController::ApplyDifficultyConfig(DifficultMode difficulty) {
    constexpr float asOne = 0.12f;    // seconds: nobody aims at two notes in that time
    constexpr float leastDamage = 2;  // a sight that lies still hits the notes of its lane, and each of them heals 1
    GameController::ApplyDifficultyConfig(difficulty);
    notes.minTimeBetweenTwoNote = std::max(notes.minTimeBetweenTwoNote, asOne);
    health.damageReceivedWhenMissNote = std::max(health.damageReceivedWhenMissNote, leastDamage);
}

// --- The gun

void ShottingGameController::OnLevelLoaded() { LoadGun(); }

void ShottingGameController::LoadGun() {
    auto chosen = FindGun(PlayerSaveData::GetCurrentGunId());
    if (!chosen) chosen = FindGun(GameConstants::DEFAULT_GUN_ID);
    if (!chosen) return Log::Error("There is no gun to play with");
    Object& gun = Instantiate(chosen->Root(), gunContainerTrans.Get());
    gun_ = gun.Get<GunController>();
    const float range = mainCamera->baseCameraSize / screenScale;  // beside the outer lanes on every screen
    gun_->SetGunPosXConfig(-range / 2, range / 2);
    if (hint) {
        hint->SetParent(&gun, false);  // comes and goes with it
        hint->SetActive(true);
    }
    gun_->SetShown(stageShow.IsOver());
    UpdateTapAreaPosition(0);
}

void ShottingGameController::PlayTouchAnim(int, bool) {
    if (gun_ && heldNotes_ == 0) gun_->PlayShotEff();
}
void ShottingGameController::StartLoopTouchAnim(int, bool) {
    ++heldNotes_;
    if (gun_) gun_->PlayShotEffLoop();
}
void ShottingGameController::StopLoopTouchAnime(int, bool) {
    if (--heldNotes_ == 0 && gun_) gun_->StopShotEffLoop();
}

// --- What it hits

void ShottingGameController::HandleTouch() {
    const bool isWatched = LevelController::ins->isBotPlay;
    if (!isWatched) touches.LetKeysPlay();
    const Touch* finger = GunController::Finger();
    if (!gun_ || (!isWatched && (!finger || !touches.IsForNotes(*finger)))) return;
    if (hint) hint->SetActive(false);
    if (isWatched) return AimByItself();
    gun_->FollowFinger();
    if (finger->phase == TouchPhase::Stationary) SettleOnLane();
    if (finger->phase == TouchPhase::Began && heldNotes_ == 0) gun_->Press();
    touches.AtTimeOf(*finger, [&] {
        ShootNotes();  // also until the moment in which it is lifted
        if (finger->IsLifted()) ReleaseHeldNotes();
    });
}

// Between two lanes, a finger that only lies there would hit the notes of both.
void ShottingGameController::SettleOnLane() {
    const int lane = GetLanePress(gun_->gunSightTrans->WorldPosition().x, 0);
    gun_->DriftTo(defaulBoxPos[static_cast<std::size_t>(lane)]->WorldPosition().x);
}

void ShottingGameController::AimByItself() {
    const BoxBase* next = nullptr;
    notes.ForEach([&](const BoxBase& note) {
        if (note.isOpponent || note.IsTouchEnd() || note.isTriggerMissed) return;
        if (!next || note.DistanceToLine() < next->DistanceToLine()) next = &note;
    });
    if (!next) return;
    constexpr float haste = 15;
    const float x = gun_->gunSightTrans->position.x;
    gun_->AimAt(Lerp(x, next->object().WorldPosition().x, std::min(haste * Time::Delta(), 1.0f)));
}

void ShottingGameController::ShootNotes() {
    touchCandidates.clear();
    notes.ForEach([&](BoxBase& note) {
        if (note.ActsOnTapArea() && note.isShowNote) touchCandidates.push_back(&note);
    });
    for (BoxBase* note : touchCandidates) {
        if (HasEnded()) return;  // the note before has cost the last health
        const bool isInSight = IsNoteInSight(*note);
        if (note->isTouched) {
            isInSight ? touches.Hold(*note) : note->touchEnd();
        } else if (isInSight) {
            matchRecorder->AddPressedLane(note->lane);
            TouchNoteOnLine(*note, 0, {});
        }
    }
}

void ShottingGameController::ReleaseHeldNotes() {
    notes.ForEach([&](BoxBase& note) {
        if (note.ActsOnTapArea() && note.isTouched) note.touchEnd();
    });
}

bool ShottingGameController::IsNoteInSight(const BoxBase& note) const {
    const float unit = GetJudgeUnit();
    constexpr float mostTolerance = 0.8f;  // more would reach notes in the next lane
    const float tolerance = std::min(sightTolerance * boxSpeed / GameConstants::DEFAULT_NOTE_SPEED, mostTolerance);
    const float width = BoxBase::SIZE_X + (note.isMustTouchExactly ? 0 : tolerance);
    if (std::abs(gun_->gunSightTrans->WorldPosition().x - note.object().WorldPosition().x) > width) return false;
    const float distance = note.DistanceToLine();
    return note.isTouched ||
           (distance <= NoteTiming::GOOD_WINDOW_RATIO * unit && NoteTiming::IsNearLine(distance, note.sizeY, unit));
}

DESCRIBE(ShottingGameController, BASE(GameController) FIELDS(gunContainerTrans, hint, sightTolerance))

}  // namespace game
