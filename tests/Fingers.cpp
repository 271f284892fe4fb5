#include "tests/Fingers.h"

#include "engine/input/Input.h"

using namespace game;

void Fingers::Move(const GameController& play) {
    for (Finger& finger : fingers_) {
        if (finger.isDown && !IsHolding(finger)) Lift(finger);
    }
    play.ForEachNote([&](BoxBase& note) { Consider(play, note); });
}

void Fingers::Consider(const GameController& play, BoxBase& note) {
    if (note.isOpponent || done_.contains({note.noteStartTime, note.lane})) return;
    const Hit hit = plan(note);
    const float line = play.GetPerfectArea(false)->WorldPosition().y;
    const float late = (line - note.object().WorldPosition().y) / play.boxSpeed;
    constexpr float frame = 1.0f / 60;
    if (hit.never || late + 1.5f * frame < hit.late) return;  // it is seen in the next frame

    const int lane = hit.beside ? (note.lane + 1) % 4 : note.lane;
    Finger& finger = fingers_[static_cast<std::size_t>(lane)];
    if (finger.isDown) return;
    done_.emplace(note.noteStartTime, note.lane);
    finger.isDown = true;
    finger.note = note;
    finger.length = note.sizeY * hit.held;
    const float x = play.defaulBoxPos[static_cast<std::size_t>(lane)]->WorldPosition().x;
    finger.place = play.mainCamera->WorldToScreen({x, line, 0});
    Input::FeedTouch(lane, TouchPhase::Began, finger.place);
}

bool Fingers::IsHolding(const Finger& finger) {
    const Ref<BoxBase>& note = finger.note;
    return note && note->IsLongNote() && note->isTouched && !note->isTouchEnded && note->holdProgress < finger.length;
}

void Fingers::Lift(Finger& finger) {
    Input::FeedTouch(finger.lane, TouchPhase::Ended, finger.place);
    finger.isDown = false;
}
