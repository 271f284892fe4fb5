#pragma once

#include "battle/GameController.h"
#include "ui/Dialog.h"

namespace game {

// Teaches the first song of the story while it is played: it stops the music in the moments in which a beginner needs
// help, and shows what to do. Whoever has done it, or read the words to their end, goes on at once.
//
// The hints are the templates assets/tutorial-*.xml.
class TutorialController : public Component {
public:
    void OnTouchBox(Ref<BoxBase> note);
    void OnMissOrWrongTap(Ref<BoxBase> note);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Watch(const BoxBase& note);
    void StopWith(const char* marker, float x);  // on the line
    void Explain(const char* dialog);
    void Raise(const BoxBase& note);  // over all others
    void GoOn();

    Ref<GameController> play_;
    bool opponentHintShown = false, longNoteHintShown = false, wrongTapHintShown = false;

    // --- The hint that is shown now
    Ref<Object> hintObject;  // a hand or a warning
    Ref<Dialog> dialog_;
    Ref<SpriteRenderer> raisedIcon_;
    int iconOrder_ = 0;  // that it has otherwise
};

}  // namespace game
