#pragma once

#include "tests/Fingers.h"

namespace game {
class Platform;
}

// A thumb that steers the ball from platform to platform.
class BallFingers : public Fingers {
public:
    void Move(const game::GameController& play) override;

private:
    float Aim(const game::Platform& goal);

    bool isDown_ = false;
    float finger_ = 0, aim_ = 0;  // on the ground, and where the ball is to be
    engine::Vector2 place_;
    game::BoxBase asked_;
};
