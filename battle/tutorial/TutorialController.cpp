#include "battle/tutorial/TutorialController.h"

#include <utility>

#include "battle/hud/GameUI.h"
#include "battle/rules/NoteTiming.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

namespace game {
namespace {

constexpr int raisedOrder = 200;

Object& Show(const char* hint) { return Instantiate(Resources::Load<Template>(hint)->Root()); }

}  // namespace

// The opponent's notes stay away until the player knows how to tap.
void TutorialController::OnStart() {
    play_ = object().Get<GameController>();
    play_->onTouchBox.Add(*this, &TutorialController::OnTouchBox);
    play_->onMissOrWrongTapBox.Add(*this, &TutorialController::OnMissOrWrongTap);
    play_->notes.isOpponentHidden = true;
}

// --- When a hint comes

void TutorialController::OnFrame() {
    if (play_->isPlaying() && hintObject) GoOn();  // a maker has jumped away from what it is about
    play_->notes.ForEach([this](const BoxBase& note) {
        if (play_->isPlaying()) Watch(note);  // until the first hint; the other notes get theirs afterwards
    });
}

void TutorialController::Watch(const BoxBase& note) {
    const float x = note.object().WorldPosition().x;
    if (note.isOpponent) {
        if (opponentHintShown || note.IsLongNote() || !note.isShowNote || !note.IsBoxTouchLine()) return;
        opponentHintShown = true;
        StopWith("tutorial-warning", x);
        Raise(note);
        Explain("tutorial-opponent-note");
    } else if (note.isTouched || !note.IsMustTouch()) {
        return;
    } else if (note.IsLongNote()) {
        // Before the player can tap it like any other, but so near that a finger that follows the hint is in time.
        const float early = NoteTiming::PERFECT_WINDOW_RATIO * play_->GetJudgeUnit();
        if (longNoteHintShown || !note.IsBoxTouchLine() || !note.IsBoxOverLine(-early)) return;
        longNoteHintShown = true;
        StopWith("tutorial-hand", x);
        if (auto hand = hintObject->Get<Animator>()) hand->Play("Hold");
        Explain("tutorial-long-note");
    } else if (note.IsBoxOverLine(GameConstants::NOTE_TOUCH_RANGE / 2) && !note.IsBoxPassTouchArea()) {
        StopWith("tutorial-hand", x);
    }
}

void TutorialController::OnMissOrWrongTap(Ref<BoxBase>) {
    if (!play_->isPlaying() || std::exchange(wrongTapHintShown, true)) return;
    StopWith("tutorial-warning", 0);
    Explain("tutorial-wrong-tap");
}

// --- What it shows

void TutorialController::StopWith(const char* marker, float x) {
    play_->PauseTutorial();
    play_->gameUI->ShowSkipTutorial(false);  // nobody skips it while looking for the place to tap
    hintObject = Show(marker);
    hintObject->position = {x, play_->tTapArea->WorldPosition().y, 0};
    if (x > 0) hintObject->scale.x = -1;  // it comes from the middle of the screen
}

void TutorialController::Raise(const BoxBase& note) {
    raisedIcon_ = note.icon;
    iconOrder_ = std::exchange(raisedIcon_->sortingOrder, raisedOrder);
}

void TutorialController::Explain(const char* dialog) {
    dialog_ = Show(dialog).Get<Dialog>();
    dialog_->Load({}, [self = Ref(*this)] {
        if (self) self->GoOn();
    });
}

// --- How it ends

void TutorialController::OnTouchBox(Ref<BoxBase>) {
    if (play_->gameState != GameState::PAUSE_TUTORIAL) return;
    play_->notes.isOpponentHidden = false;
    if (dialog_) {
        dialog_->End();
    } else {
        GoOn();
    }
}

void TutorialController::GoOn() {
    play_->ResumeTutorial();
    play_->gameUI->ShowSkipTutorial(true);
    if (hintObject) hintObject->Destroy();  // none when the stage has stopped the song
    if (const auto dialog = std::exchange(dialog_, {})) dialog->object().Destroy();
    if (const auto icon = std::exchange(raisedIcon_, {})) icon->sortingOrder = iconOrder_;
}

DESCRIBE(TutorialController, BASE(Component))

}  // namespace game
