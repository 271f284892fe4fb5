#pragma once

#include "tests/Fingers.h"

// A thumb that aims a gun: it presses on a note in its moment, or moves onto it, and is on its way to the next one in
// between.
class GunFingers : public Fingers {
public:
    void Move(const game::GameController& play) override;

private:
    bool IsHolding() const;
    void AimAt(float x);
    void Feed(engine::TouchPhase phase);

    bool isDown_ = false;
    float place_ = 0;  // on the screen
    engine::Ref<game::BoxBase> held_;
    float heldLength_ = 0;
    std::set<std::pair<float, int>> done_;  // notes, by their time and lane
};
