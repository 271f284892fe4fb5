#include "battle/Touches.h"

#include <algorithm>
#include <array>

#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "battle/notes/OnTapSprite.h"
#include "engine/interface/Pointer.h"
#include "engine/physics/Collider.h"

namespace game {
namespace {

bool IsInsideAny(Vector3 point, const std::vector<Ref<Object>>& objects) {
    return std::ranges::any_of(objects, [&](const Ref<Object>& object) {
        const auto collider = object && object->IsActiveInHierarchy() ? object->Get<Collider>() : nullptr;
        return collider && collider->Contains(point);
    });
}

void AddOnce(std::vector<Ref<Object>>& objects, Object* object) {
    if (std::ranges::find(objects, Ref(object)) == objects.end()) objects.emplace_back(object);
}

}  // namespace

void Touches::Handle() {
    LetKeysPlay();
    touchedNow_.clear();
    for (const Touch& finger : Input::Touches()) {
        if (play_.HasEnded()) break;  // the finger before has lost the play
        if (IsForNotes(finger)) AtTimeOf(finger, [&] { Follow(finger); });
    }
    HoldKept();
    LetGoOfOthers();
    std::swap(held_, touchedNow_);
    if (!std::ranges::all_of(Input::Touches(), &Touch::IsLifted)) return;
    preventTouchDownObjects_.clear();
    preventTouchUpObjects_.clear();
}

void Touches::LetKeysPlay() {
    std::array<Vector2, 8> points;
    std::size_t count = 0;
    const auto add = [&](const std::vector<Ref<Object>>& lanes, float y) {
        for (const Ref<Object>& lane : lanes) {
            points.at(count++) = play_.mainCamera->WorldToScreen({lane->WorldPosition().x, y, 0});
        }
    };
    add(play_.GetDefaultBoxPos(play_.isNoteDownToUp, 0), play_.GetTapHeight());
    if (play_.isTwoBopsterMode) add(play_.GetDefaultBoxPos(true, 0), play_.tTapArea2->WorldPosition().y);
    Input::PlayLanes({points.data(), count});
}

// --- One finger

// "Pause" can lie on a lane. Hints leave their notes free, though they can be pressed, too.
bool Touches::IsForNotes(const Touch& finger) {
    if (finger.phase == TouchPhase::Began) {
        const Object* touched = Pointer::TopMostAt(finger.position);
        const Ref<Object>& pause = play_.gameUI->buttonPause;
        if (pausing_ == finger.index) pausing_.reset();
        if (touched && pause && touched->IsBelow(*pause)) pausing_ = finger.index;
    }
    return finger.index != pausing_;
}

void Touches::Follow(const Touch& finger) {
    const Vector3 point = play_.mainCamera->ScreenToWorld(finger.position);
    switch (finger.phase) {
        case TouchPhase::Began:
            return Begin(finger, point);
        case TouchPhase::Moved:
        case TouchPhase::Stationary:
            return Hold(finger, point);
        case TouchPhase::Ended:
        case TouchPhase::Canceled:
            return End(finger, point);
    }
}

void Touches::Begin(const Touch& finger, Vector3 point) {
    if (IsInsideAny(point, preventTouchDownObjects_) || OnTapSprite::WillTake(finger)) return;
    if (const auto notes = play_.FindTouchCandidates(finger.index, point, false, false); !notes.empty()) {
        BoxBase& note = *notes.front();
        play_.MatchRecorder()->AddPressedLane(note.lane);
        touchedNow_.emplace_back(note);
        play_.TouchNoteOnLine(note, finger.index, point);
    } else {
        TakeUp(finger, point);
    }
    play_.HandleEmptyTap(point, touchedNow_);
}

// What it was to hold when a pause came. Notes that were let go are beyond that.
void Touches::TakeUp(const Touch& finger, Vector3 point) {
    for (BoxBase* note : play_.FindTouchCandidates(finger.index, point, true, true)) {
        if (!note->isTouched || note->isTouchEnded) continue;
        touchedNow_.emplace_back(note);
        Hold(*note);
    }
}

void Touches::Hold(const Touch& finger, Vector3 point) {
    if (IsInsideAny(point, preventTouchDownObjects_)) return;
    for (BoxBase* note : play_.FindTouchCandidates(finger.index, point, true, true)) {
        touchedNow_.emplace_back(note);
        Hold(*note);
    }
}

void Touches::End(const Touch& finger, Vector3 point) {
    if (IsInsideAny(point, preventTouchUpObjects_)) return;
    for (BoxBase* note : play_.FindTouchCandidates(finger.index, point, true, true)) Hold(*note);
    for (BoxBase* note : play_.FindTouchCandidates(finger.index, point, false, true)) note->touchEnd();
}

void Touches::Hold(BoxBase& note) {
    if (note.canTouchLong) note.longTouchedBox(-note.DistanceToLine());
}

float Touches::DelayOf(const Touch& finger) const { return play_.isPlaying() ? finger.age * play_.gameSpeed : 0; }

// --- What they held before

void Touches::KeepHeld() { kept_ = held_; }

// Until one finger is lifted: nobody knows which of them it is.
void Touches::HoldKept() {
    const auto fingers = Input::Touches();
    if (fingers.empty() || std::ranges::any_of(fingers, &Touch::IsLifted)) kept_.clear();
    for (const Ref<BoxBase>& note : kept_) {
        if (!note) continue;
        Hold(*note);
        touchedNow_.push_back(note);
    }
}

void Touches::LetGoOfOthers() {
    for (const Ref<BoxBase>& note : held_) {
        if (note && std::ranges::find(touchedNow_, note) == touchedNow_.end()) note->touchEnd();
    }
}

void Touches::Forget() {
    held_.clear();
    kept_.clear();
    pausing_.reset();
}

// --- What lies over the notes

void Touches::PushObjectPreventTouchDown(Object* object) { AddOnce(preventTouchDownObjects_, object); }
void Touches::RemoveObjectPreventTouchDown(Object* object) { std::erase(preventTouchDownObjects_, Ref(object)); }
void Touches::PushObjectPreventTouchUp(Object* object) { AddOnce(preventTouchUpObjects_, object); }
void Touches::RemoveObjectPreventTouchUp(Object* object) { std::erase(preventTouchUpObjects_, Ref(object)); }

}  // namespace game
