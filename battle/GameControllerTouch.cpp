#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "battle/hud/PreGameOverController.h"
#include "battle/items/LuckyItemManager.h"
#include "battle/rules/NoteTiming.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"

namespace game {
namespace {

bool CanBeTouched(const BoxBase& note, bool includeTouched) {
    return note.ActsOnTapArea() && (!note.isTouched || (includeTouched && note.IsLongNote()));
}

}  // namespace

void GameController::HandleTouch() {
    if (!LevelController::ins->isBotPlay) touches.Handle();
}

void GameController::TouchNoteOnLine(BoxBase& note, int, Vector2 point) {
    if (IsPressLine(point.x, point.y) && note.ActsOnTapArea()) note.touchedBox();
}

// --- Which note a finger means

std::span<BoxBase* const> GameController::FindTouchCandidates(int, Vector2 point, bool longOnly, bool includeTouched) {
    touchCandidates.clear();
    const auto collect = [&](auto isMeant) {
        notes.ForEach([&](BoxBase& note) {
            if ((note.IsLongNote() || !longOnly) && isMeant(note)) touchCandidates.push_back(&note);
        });
    };
    collect([&](const BoxBase& note) {
        // A finger keeps what it has hit, also a little beside it.
        const bool isHeld = longOnly && note.canTouchLong && !note.isTouchEnded;
        return isHeld ? IsPointNearBox(point, note, true) : IsPointOnBox(point, note, includeTouched);
    });
    if (touchCandidates.empty() && !includeTouched) {
        collect([&](const BoxBase& note) { return !note.isMustTouchExactly && IsPointNearBox(point, note, false); });
    }
    std::ranges::sort(touchCandidates, {},
                      [](const BoxBase* note) { return std::pair(note->priorityCheckTouch, note->DistanceToLine()); });
    return touchCandidates;
}

bool GameController::IsPointOnBox(Vector2 point, const BoxBase& note, bool includeTouched) const {
    return CanBeTouched(note, includeTouched) && std::abs(point.x - note.object().position.x) <= BoxBase::SIZE_X &&
           NoteTiming::IsOnLine(note.DistanceToLine(), note.sizeY);
}

bool GameController::IsPointNearBox(Vector2 point, const BoxBase& note, bool includeTouched) const {
    return CanBeTouched(note, includeTouched) &&
           std::abs(point.x - note.object().position.x) <= BoxBase::SIZE_X + BoxBase::EXTRA_X &&
           (note.isTouched || NoteTiming::IsNearLine(note.DistanceToLine(), note.sizeY, GetJudgeUnit()));
}

int GameController::GetLanePress(float x, int) const {
    const auto nearest = std::ranges::min_element(
        defaulBoxPos, {}, [x](const Ref<Object>& lane) { return std::abs(lane->WorldPosition().x - x); });
    return nearest == defaulBoxPos.end() ? -1 : static_cast<int>(nearest - defaulBoxPos.begin());
}

// --- Taps beside the notes

void GameController::HandleEmptyTap(Vector2 point, std::span<const Ref<BoxBase>> touched) {
    if (!IsPressLine(point.x, point.y)) return;
    const int lane = GetLanePress(point.x);
    const float line = GetPerfectArea(isNoteDownToUp)->WorldPosition().y;
    if (LuckyItemManager::ins && LuckyItemManager::ins->HandleTouch({point.x, line, 0}, isNoteDownToUp)) {
        return PlayTouchAnim(lane, isNoteDownToUp);
    }
    if (!touched.empty() || lane < 0) return;
    if (!HasPlayerNoteOnScreen()) return PlayTouchAnimMiss(lane, isNoteDownToUp);
    matchRecorder->AddPressedLane(lane);
    if (!HasMissedNoteBelowLine()) MissPressButton(lane, isNoteDownToUp);
}

bool GameController::HasPlayerNoteOnScreen() const {
    const float bottom = bottom1Transform->WorldPosition().y, top = topTransform->WorldPosition().y;
    bool found = false;
    notes.ForEach([&](const BoxBase& note) {
        const float y = note.object().WorldPosition().y;
        found |= !note.isOpponent && y >= std::min(bottom, top) && y <= std::max(bottom, top);
    });
    return found;
}

// It costs health by itself.
bool GameController::HasMissedNoteBelowLine() const {
    bool found = false;
    notes.ForEach(
        [&](const BoxBase& note) { found |= !note.isOpponent && !note.isTouched && note.IsBoxPassTouchArea(); });
    return found;
}

void GameController::MissPressButton(int lane, bool isSecondRow) {
    PlayTouchAnimMiss(lane, isSecondRow);
    const bool isForgiven = ActiveBoosts::isGhostTapBoost && LevelController::ins->HasGhostTappingItem();
    const bool isFree = LuckyItemManager::ins && LuckyItemManager::ins->IsNotLoseHpWhenTouchWrong();
    if (isForgiven || isFree) return;
    ApplyMiss(lane, Truncate<int>(health.damageReceivedWhenPressWrongNote), lastHitBox ? lastHitBox->object().tag : "");
    if (!PreGameOverController::Instance) return;
    PreGameOverController::Instance->wrongTouchedLane = lane;
    PreGameOverController::Instance->gameOverReason = GameOverReason::WRONG_NOTE;
}

}  // namespace game
