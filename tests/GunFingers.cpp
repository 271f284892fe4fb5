#include "tests/GunFingers.h"

#include <cmath>

#include "engine/input/Input.h"
#include "engine/window/Screen.h"
#include "modes/gun/GunController.h"

using namespace game;

void GunFingers::Move(const GameController& play) {
    if (IsHolding() || !GunController::ins) return;
    BoxBase* next = nullptr;
    float wait = 0;  // until it is to be hit
    Hit hit;
    play.notes.ForEach([&](BoxBase& note) {
        if (!note.ActsOnTapArea() || note.isTouched || done_.contains({note.noteStartTime, note.lane})) return;
        const Hit planned = plan(note);
        const float above = note.object().WorldPosition().y - play.GetPerfectArea(false)->WorldPosition().y;
        const float due = above / play.boxSpeed + planned.late;
        if (planned.never || (next && due >= wait)) return;
        next = &note;
        wait = due;
        hit = planned;
    });

    constexpr float frame = 1.0f / 60, early = 0.2f;  // before that, a finger that is down hits nothing
    if (!next) return isDown_ ? Feed(TouchPhase::Ended) : void();
    const auto& lanes = play.GetDefaultBoxPos(false, 0);
    const float x = lanes[static_cast<std::size_t>(hit.beside ? (next->lane + 1) % 4 : next->lane)]->WorldPosition().x;
    const bool isThere = std::abs(GunController::ins->gunSightTrans->WorldPosition().x - x) < 0.01f;
    if (wait < 1.5f * frame) {
        done_.insert({next->noteStartTime, next->lane});
        held_ = next;
        heldLength_ = next->sizeY * hit.held;
        isDown_ ? AimAt(x) : Feed(TouchPhase::Began);
    } else if (isThere) {
        if (isDown_) Feed(TouchPhase::Ended);
    } else if (wait > early) {
        isDown_ ? AimAt(x) : Feed(TouchPhase::Began);
    }
}

bool GunFingers::IsHolding() const {
    return held_ && held_->IsLongNote() && held_->isTouched && !held_->isTouchEnded &&
           held_->holdProgress < heldLength_;
}

void GunFingers::AimAt(float x) {
    const GunController& gun = *GunController::ins;
    const float way = x - gun.gunSightTrans->WorldPosition().x;
    place_ += way / (gun.sightMaxX - gun.sightMinX) / 2 * static_cast<float>(Screen::Width());
    Feed(TouchPhase::Moved);
}

void GunFingers::Feed(TouchPhase phase) {
    if (phase == TouchPhase::Began) place_ = static_cast<float>(Screen::Width()) / 2;
    isDown_ = phase != TouchPhase::Ended;
    Input::FeedTouch(0, phase, {place_, static_cast<float>(Screen::Height()) * 0.15f});
}
