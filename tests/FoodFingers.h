#pragma once

#include "tests/Fingers.h"

// They also open the dishes of a meal, eat what was in them, and say when it is enough.
class FoodFingers : public Fingers {
public:
    int appetite = 1;  // dishes

    void Wait(const game::GameController& play) override;

private:
    int frame_ = 0;
    engine::Vector2 place_;
};
