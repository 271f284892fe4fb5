#pragma once

#include "tests/Fingers.h"

// Plays where all waits for the next note: one that the plan leaves out comes a second later.
class WaitingFingers : public Fingers {
public:
    void Move(const game::GameController& play) override;
    void Wait(const game::GameController& play) override {
        if (play.gameState == game::GameState::PAUSE_TUTORIAL) Move(play);  // for a touch
    }

private:
    struct Finger {
        engine::Ref<game::BoxBase> note;
        engine::Vector2 place;
        bool isDown = false;
    };

    std::array<Finger, 4> fingers_;  // by lane
    int waitedFrames_ = 0;
};
