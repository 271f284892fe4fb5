#include "modes/singertest/WaitingController.h"

#include <algorithm>

#include "content/LevelController.h"

namespace game {

void WaitingController::HandleTouch() {
    GameController::HandleTouch();
    if (isPlaying() && !LevelController::ins->isBotPlay) WaitForPlayer();
}

void WaitingController::WaitForPlayer() {
    bool isDue = false;
    ForEachNote([&](const BoxBase& note) {
        isDue |= !note.isOpponent && note.isMustTouch && !note.isTouched && IsBoxOverLine(note, waitOffset);
    });
    if (isDue) PauseTutorial();
}

// The next note for a new finger; for the others, what they hold.
std::span<BoxBase* const> WaitingController::FindTouchCandidates(int finger, Vector2, bool, bool includeTouched) {
    touchCandidates.clear();
    ForEachNote([&](BoxBase& note) {
        const bool isHeld = note.isTouched && !note.isTouchEnded && note.touchIndex == finger;
        if (!note.isOpponent && (includeTouched ? isHeld : !note.isTouched)) touchCandidates.push_back(&note);
    });
    std::ranges::sort(touchCandidates, {}, &BoxBase::boxID);
    return touchCandidates;
}

void WaitingController::TouchNoteOnLine(BoxBase& note, int finger, Vector3, Vector2) {
    if (!note.touchedBox()) return;
    lastTouchedBox = note;
    note.touchIndex = finger;
    ResumeTutorial();
    JumpTo(note);
}

void WaitingController::JumpTo(const BoxBase& note) {
    if (DistanceToLine(note) <= jumpLead * boxSpeed) return;
    preRollRemaining = 0;  // the music begins with it
    musicController->SetTimePlayMusic(note.noteStartTime);
    RepositionNotes();
}

void WaitingController::HandleEmptyTap(Vector2 point, std::span<const Ref<BoxBase>> touched) {
    if (touched.empty()) PlayTouchAnimMiss(GetLanePress(point.x), false);
}

}  // namespace game
