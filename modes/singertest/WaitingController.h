#pragma once

#include "battle/GameController.h"

namespace game {

// A play that waits for the player: each touch sings the next note, wherever the finger is, and without one all stands
// still. A touch that comes early takes the song along. Nobody can lose, and what counts is whether the finger is on
// the lane of the note.
class WaitingController : public GameController {
public:
    Ref<Object> hand;  // shows where to tap when nobody does

    BoxBase* NextNote() const;  // that the player can sing, of those on their way
    BonusTextState GetTouchAccuracy(const BoxBase& note) const override;
    BonusTextState PlayBoxTouchedEffectText(BoxBase& note) override;
    int GetCoinBonus(PlayResult result) const override;  // for the time that was sung: taps can rush through a song

protected:
    float waitOffset = 0;   // how far a note goes past the line before all waits for it
    float jumpLead = 0;     // seconds that a touch may be early without a jump
    float leftOutTime = 0;  // seconds of the song in which the player has nothing to sing, and that don't come

    void OnFrame() override;
    void ScrollNotes() override;
    void HandleTouch() override;
    std::span<BoxBase* const> FindTouchCandidates(int finger, Vector2 point, bool longOnly,
                                                  bool includeTouched) override;
    void TouchNoteOnLine(BoxBase& note, int finger, Vector2 point) override;
    void HandleEmptyTap(Vector2 point, std::span<const Ref<BoxBase>> touched) override;

    // They leave the bar of the scene alone, which has nothing to show.
    Routine LoadCustomHealthBarRoutine(Ref<MapData>) override { co_return; }

private:
    void WaitForPlayer();
    void JumpTo(const BoxBase& note);
    void ShowHand();

    float playedTime_ = 0;   // seconds in which notes have moved
    float waitingTime_ = 0;  // seconds
    int touchedLane_ = 0;    // by the last finger
    float behind_ = 0;       // seconds by which notes are still to catch up after a jump
};

}  // namespace game
