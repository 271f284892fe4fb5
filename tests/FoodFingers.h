#pragma once

#include "tests/Fingers.h"

namespace game {
class Disk;
}

// They also open the dishes of a meal, eat what was in them, and say when it is enough.
class FoodFingers : public Fingers {
public:
    int appetite = 1;  // dishes

    void Wait(const game::GameController& play) override;

private:
    engine::Ref<game::Disk> dish_;  // that is sung
    int frame_ = 0;
    engine::Vector2 place_;
};
