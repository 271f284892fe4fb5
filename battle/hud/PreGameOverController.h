#pragma once

#include "battle/notes/BoxBase.h"

namespace game {

enum class GameOverReason { NONE = 0, MISS_NOTE = 1, WRONG_NOTE = 2, OP_DAMAGE = 3, HURT_NOTE = 4 };

// Shows once more, slowly, what has cost the player the last health, until a tap ends that. The play and its notes
// write down the causes.
class PreGameOverController : public Component {
public:
    static inline Ref<PreGameOverController> Instance;  // in scenes where the player can lose

    GameOverReason gameOverReason = GameOverReason::NONE;
    Ref<BoxBase> missNoteTarget;   // the last one that was missed,
    Ref<BoxBase> touchNoteTarget;  // the last one that hurts and was touched,
    int wrongTouchedLane = 0;      // and where the last tap beside the notes was

    void PreGameOver(Action onFinished);

protected:
    void OnCreate() override;

private:
    Routine Replay(Action onFinished);
    Routine ShowReason();
    Routine ShowCause(int lane);  // above the other notes, and pulsing until it bursts
    void TakePlaceOf(BoxBase& note);
    void MakeWrongNote();

    Ref<Object> cause_;  // the note that is shown
};

}  // namespace game
