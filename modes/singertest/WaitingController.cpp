#include "modes/singertest/WaitingController.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>

#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void WaitingController::OnFrame() {
    constexpr float catchUpTime = 0.04f;
    behind_ *= std::exp(-Time::Delta() / catchUpTime);
    GameController::OnFrame();
    if (isPlaying()) playedTime_ += Time::Delta();
    waitingTime_ = gameState == GameState::PAUSE_TUTORIAL ? waitingTime_ + Time::Delta() : 0;
    constexpr float patience = 1.5f;
    const bool isShown = waitingTime_ > patience;
    if (isShown && !hand->IsActive()) ShowHand();
    hand->SetActive(isShown);
}

// It comes from the middle of the screen.
void WaitingController::ShowHand() {
    const BoxBase* note = NextNote();
    if (!note) return;
    const float x = defaulBoxPos[static_cast<std::size_t>(note->lane)]->WorldPosition().x;
    hand->SetWorldPosition({x, GetPerfectArea(isNoteDownToUp)->WorldPosition().y, 0});
    hand->scale.x = x > 0 ? -1 : 1;
}

BoxBase* WaitingController::NextNote() const {
    BoxBase* next = nullptr;
    notes.ForEach([&](BoxBase& note) {
        if (!note.isOpponent && !note.isTouched && (!next || note.boxID < next->boxID)) next = &note;
    });
    return next;
}

// One sees which note comes next, also after a jump.
void WaitingController::ScrollNotes() {
    GameController::ScrollNotes();
    boxsContainer->position.y += behind_ * boxSpeed;
}

void WaitingController::HandleTouch() {
    GameController::HandleTouch();
    if (isPlaying() && !LevelController::ins->isBotPlay) WaitForPlayer();
}

void WaitingController::WaitForPlayer() {
    const BoxBase* next = NextNote();
    if (next && next->IsBoxOverLine(waitOffset)) PauseTutorial();
}

// The next note for a new finger; for the others, what they hold.
std::span<BoxBase* const> WaitingController::FindTouchCandidates(int finger, Vector2, bool, bool includeTouched) {
    touchCandidates.clear();
    notes.ForEach([&](BoxBase& note) {
        const bool isHeld = note.isTouched && !note.isTouchEnded && note.touchIndex == finger;
        if (!note.isOpponent && (includeTouched ? isHeld : !note.isTouched)) touchCandidates.push_back(&note);
    });
    std::ranges::sort(touchCandidates, {}, &BoxBase::boxID);
    return touchCandidates;
}

void WaitingController::TouchNoteOnLine(BoxBase& note, int finger, Vector2 point) {
    touchedLane_ = GetLanePress(point.x);
    if (!note.touchedBox()) return;
    note.touchIndex = finger;
    ResumeTutorial();
    JumpTo(note);
}

BonusTextState WaitingController::GetTouchAccuracy(const BoxBase& note) const {
    using enum BonusTextState;
    constexpr std::array byDistance = {PERFECT, GOOD, COOL, BAD};
    return byDistance[static_cast<std::size_t>(std::abs(touchedLane_ - note.lane))];
}

BonusTextState WaitingController::PlayBoxTouchedEffectText(BoxBase& note) {
    const BonusTextState state = GetTouchAccuracy(note);
    PlayBoxTouchedEffectTextByState(state);
    return state;
}

void WaitingController::JumpTo(const BoxBase& note) {
    if (note.DistanceToLine() <= jumpLead * boxSpeed) return;
    const float before = scrollTime;
    preRollRemaining = 0;  // the music begins with it
    musicController->SetTimePlayMusic(note.noteStartTime);
    FollowMusic();
    constexpr float seen = 0.1f;
    if (const float jump = scrollTime - before; jump > seen) behind_ += jump;
    RepositionNotes();
}

int WaitingController::GetCoinBonus(PlayResult result) const {
    const float length = musicController->GetEndTime() - musicController->currentSong->startTime - leftOutTime;
    const float share = std::min(playedTime_ / std::max(length, 1.0f), 1.0f);
    return static_cast<int>(std::round(static_cast<float>(GameController::GetCoinBonus(result)) * share));
}

void WaitingController::HandleEmptyTap(Vector2 point, std::span<const Ref<BoxBase>> touched) {
    if (touched.empty()) PlayTouchAnimMiss(GetLanePress(point.x), false);
}

DESCRIBE(WaitingController, BASE(GameController) FIELDS(hand))

}  // namespace game
