#pragma once

#include <optional>
#include <vector>

#include "core/Game.h"
#include "engine/input/Input.h"

namespace game {

class BoxBase;
class GameController;

// The fingers on the notes of a play: they hit, hold and let go. What is in the reach of one, and what comes of its
// tap, the play says: FindTouchCandidates, TouchNoteOnLine and HandleEmptyTap.
class Touches {
public:
    explicit Touches(GameController& play) : play_(play) {}

    void Handle();                         // what all fingers do in this frame
    void LetKeysPlay();                    // Handle does so, too
    bool IsForNotes(const Touch& finger);  // and not for "Pause"; to be asked when it comes down, too
    void Hold(BoxBase& note);              // until now
    void KeepHeld();                       // the screen changes its shape, and lanes leave their fingers
    // The notes are gone, or the play stands still: who lifts a finger then has let go of nothing. Such a note goes on
    // to its end, and the finger can come back to it.
    void Forget();

    // What counts is where notes were when a finger did something, not when a slow frame has got to know of it.
    template <class Action>
    void AtTimeOf(const Touch& finger, Action act) {
        delay_ = DelayOf(finger);
        act();
        delay_ = 0;
    }
    float Delay() const { return delay_; }  // seconds of the music since that happened which is handled now

    // What lies over the notes can keep fingers from them, at most until none is on the screen.
    void PushObjectPreventTouchDown(Object* object);  // on this, they hit and hold nothing
    void RemoveObjectPreventTouchDown(Object* object);
    void PushObjectPreventTouchUp(Object* object);  // lifted from this, they let go of nothing
    void RemoveObjectPreventTouchUp(Object* object);

private:
    void Follow(const Touch& finger);
    void Begin(const Touch& finger, Vector3 point);
    void TakeUp(const Touch& finger, Vector3 point);
    void Hold(const Touch& finger, Vector3 point);
    void End(const Touch& finger, Vector3 point);
    void HoldKept();
    void LetGoOfOthers();
    float DelayOf(const Touch& finger) const;

    GameController& play_;
    float delay_ = 0;
    std::optional<int> pausing_;                   // the finger on "Pause"
    std::vector<Ref<BoxBase>> held_, touchedNow_;  // in the last frame, and in this one
    std::vector<Ref<BoxBase>> kept_;               // held when the screen changed its shape
    std::vector<Ref<Object>> preventTouchDownObjects_, preventTouchUpObjects_;
};

}  // namespace game
