#pragma once

#include <array>
#include <functional>
#include <set>
#include <utility>

#include "battle/GameController.h"

// Four fingers on the screen that play a song, one for each lane. Without another plan, they are perfect.
class Fingers {
public:
    struct Hit {
        float late = 0;       // seconds
        float held = 1;       // this share of a long note
        bool beside = false;  // in the next lane
        bool never = false;
    };
    std::function<Hit(const game::BoxBase&)> plan = [](const game::BoxBase&) { return Hit(); };

    void Move(const game::GameController& play);  // before each frame

private:
    struct Finger {
        int lane;
        bool isDown = false;
        engine::Ref<game::BoxBase> note;
        float length = 0;  // of the hold
        engine::Vector2 place;
    };

    void Consider(const game::GameController& play, game::BoxBase& note);
    static bool IsHolding(const Finger& finger);
    static void Lift(Finger& finger);

    std::array<Finger, 4> fingers_{{{0}, {1}, {2}, {3}}};
    std::set<std::pair<float, int>> done_;  // notes, by their time and lane: each is touched once
};
