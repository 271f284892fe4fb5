#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "battle/hud/PreGameOverController.h"
#include "battle/items/LuckyItemManager.h"
#include "battle/notes/OnTapSprite.h"
#include "battle/rules/NoteTiming.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"

namespace game {
namespace {

bool IsInsideAny(Vector3 point, const std::vector<Ref<Object>>& objects) {
    return std::ranges::any_of(objects, [&](const Ref<Object>& object) {
        const auto* collider = object && object->IsActiveInHierarchy() ? object->Get<Collider>() : nullptr;
        return collider && collider->Contains(point);
    });
}

void AddOnce(std::vector<Ref<Object>>& objects, Object* object) {
    if (std::ranges::find(objects, Ref(object)) == objects.end()) objects.emplace_back(object);
}

bool CanBeTouched(const BoxBase& note, bool includeTouched) {
    return note.ActsOnTapArea() && (!note.isTouched || (includeTouched && note.IsLongNote()));
}

}  // namespace

void GameController::HandleTouch() {
    if (LevelController::ins->isBotPlay) return;
    LetKeysPlay();

    touchedNow.clear();
    bool isFingerDown = false;
    for (const Touch& touch : Input::Touches()) {
        if (HasEnded()) break;  // the finger before has lost the play
        const Vector3 point = mainCamera->ScreenToWorld(touch.position);
        // What counts is where the notes were at that moment, not when a slow frame has got to know of it.
        touchDelay = isPlaying() ? touch.age * gameSpeed : 0;
        switch (touch.phase) {
            case TouchPhase::Began:
                BeginTouch(touch, point);
                break;
            case TouchPhase::Moved:
            case TouchPhase::Stationary:
                HoldTouch(touch, point);
                break;
            case TouchPhase::Ended:
            case TouchPhase::Canceled:
                EndTouch(touch, point);
                break;
        }
        isFingerDown |= !touch.IsLifted();
    }
    touchDelay = 0;
    // Where the screen has changed its shape, lanes have left their fingers: these hold on until one is lifted.
    if (std::ranges::any_of(Input::Touches(), &Touch::IsLifted) || !isFingerDown) keptBoxes.clear();
    for (const Ref<BoxBase>& note : keptBoxes) {
        if (!note) continue;
        HoldBox(*note);
        touchedNow.push_back(note);
    }
    // A finger that was lifted while the play stood still has let go of nothing: such a note goes on to its end.
    if (!Input::Touches().empty()) {
        for (const Ref<BoxBase>& note : touchingBoxes) {
            if (note && std::ranges::find(touchedNow, note) == touchedNow.end()) note->touchEnd();
        }
    }
    std::swap(touchingBoxes, touchedNow);
    if (isFingerDown) return;
    preventTouchDownObjects.clear();
    preventTouchUpObjects.clear();
}

void GameController::LetKeysPlay() {
    std::array<Vector2, 8> points;
    std::size_t count = 0;
    const auto add = [&](const std::vector<Ref<Object>>& lanes, float y) {
        for (const Ref<Object>& lane : lanes) {
            points.at(count++) = mainCamera->WorldToScreen({lane->WorldPosition().x, y, 0});
        }
    };
    add(GetDefaultBoxPos(isNoteDownToUp, 0), GetTapHeight());
    if (isTwoBopsterMode) add(GetDefaultBoxPos(true, 0), tTapArea2->WorldPosition().y);
    Input::PlayLanes({points.data(), count});
}

void GameController::BeginTouch(const Touch& touch, Vector3 point) {
    if (IsInsideAny(point, preventTouchDownObjects) || OnTapSprite::WillTake(touch)) return;
    if (const auto notes = FindTouchCandidates(touch.index, point, false, false); !notes.empty()) {
        BoxBase& note = *notes.front();
        matchRecorder->AddPressedLane(note.lane);
        touchedNow.emplace_back(note);
        TouchNoteOnLine(note, touch.index, point, point);
    }
    HandleEmptyTap(point, touchedNow);
}

void GameController::HoldTouch(const Touch& touch, Vector3 point) {
    if (IsInsideAny(point, preventTouchDownObjects)) return;
    for (BoxBase* note : FindTouchCandidates(touch.index, point, true, true)) {
        touchedNow.emplace_back(note);
        HoldBox(*note);
    }
}

void GameController::EndTouch(const Touch& touch, Vector3 point) {
    if (IsInsideAny(point, preventTouchUpObjects)) return;
    for (BoxBase* note : FindTouchCandidates(touch.index, point, true, true)) HoldBox(*note);  // until now
    for (BoxBase* note : FindTouchCandidates(touch.index, point, false, true)) ReleaseBox(*note);
}

void GameController::TouchNoteOnLine(BoxBase& note, int, Vector3, Vector2 position) {
    if (!IsPressLine(position.x, position.y)) return;
    lastTouchedBox = note;
    if (note.ActsOnTapArea()) note.touchedBox();
}

void GameController::HoldBox(BoxBase& note) {
    if (note.canTouchLong) note.longTouchedBox(-DistanceToLine(note));
}

void GameController::ReleaseBox(BoxBase& note) {
    note.touchEnd();
    lastTouchedBox = nullptr;
    std::erase(touchingBoxes, Ref(note));
}

// --- Which note a finger means

std::span<BoxBase* const> GameController::FindTouchCandidates(int, Vector2 point, bool longOnly, bool includeTouched) {
    touchCandidates.clear();
    const auto collect = [&](auto isMeant) {
        ForEachNote([&](BoxBase& note) {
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
    std::ranges::sort(touchCandidates, {}, [this](const BoxBase* note) {
        return std::pair(note->priorityCheckTouch, DistanceToLine(*note));
    });
    return touchCandidates;
}

bool GameController::IsPointOnBox(Vector2 point, const BoxBase& note, bool includeTouched) const {
    return CanBeTouched(note, includeTouched) && std::abs(point.x - note.object().position.x) <= BoxBase::SIZE_X &&
           NoteTiming::IsOnLine(DistanceToLine(note), note.sizeY);
}

bool GameController::IsPointNearBox(Vector2 point, const BoxBase& note, bool includeTouched) const {
    return CanBeTouched(note, includeTouched) &&
           std::abs(point.x - note.object().position.x) <= BoxBase::SIZE_X + BoxBase::EXTRA_X &&
           (note.isTouched || NoteTiming::IsNearLine(DistanceToLine(note), note.sizeY, GetJudgeUnit()));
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
    ForEachNote([&](const BoxBase& note) {
        const float y = note.object().WorldPosition().y;
        found |= !note.isOpponent && y >= std::min(bottom, top) && y <= std::max(bottom, top);
    });
    return found;
}

// It costs health by itself.
bool GameController::HasMissedNoteBelowLine() const {
    bool found = false;
    ForEachNote([&](const BoxBase& note) { found |= !note.isOpponent && !note.isTouched && IsBoxPassTouchArea(note); });
    return found;
}

void GameController::MissPressButton(int lane, bool isSecondRow) {
    PlayTouchAnimMiss(lane, isSecondRow);
    const bool isFree = LuckyItemManager::ins && LuckyItemManager::ins->IsNotLoseHpWhenTouchWrong();
    if (ActiveBoosts::isGhostTapBoost || isFree) return;
    ApplyMiss(lane, Truncate<int>(damageReceivedWhenPressWrongNote), lastHitBox ? lastHitBox->object().tag : "");
    if (!PreGameOverController::Instance) return;
    PreGameOverController::Instance->wrongTouchedLane = lane;
    PreGameOverController::Instance->gameOverReason = GameOverReason::WRONG_NOTE;
}

// --- What lies over the notes

void GameController::PushObjectPreventTouchDown(Object* object) { AddOnce(preventTouchDownObjects, object); }
void GameController::RemoveObjectPreventTouchDown(Object* object) { std::erase(preventTouchDownObjects, Ref(object)); }
void GameController::PushObjectPreventTouchUp(Object* object) { AddOnce(preventTouchUpObjects, object); }
void GameController::RemoveObjectPreventTouchUp(Object* object) { std::erase(preventTouchUpObjects, Ref(object)); }

}  // namespace game
