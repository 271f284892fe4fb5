#pragma once

#include <array>
#include <functional>
#include <memory>
#include <set>
#include <tuple>

#include "battle/GameController.h"

// Fingers on the screen that play a song: one for each lane, and in both directions where notes fall and rise. Without
// another plan, they are perfect.
//
// A mode in which notes aren't tapped has fingers of its own: a class that derives from this one and replaces Move, in
// tests/<Mode>Fingers.cpp, and a line in For.
class Fingers {
public:
    static std::unique_ptr<Fingers> For(game::GameMode mode);
    virtual ~Fingers() = default;

    struct Hit {
        float late = 0;       // seconds
        float held = 1;       // this share of a long note
        bool beside = false;  // in the next lane
        bool never = false;
    };
    std::function<Hit(const game::BoxBase&)> plan = [](const game::BoxBase&) { return Hit(); };  // asked in each frame

    virtual void Move(const game::GameController& play);    // before each frame of the song,
    virtual void Wait(const game::GameController& play) {}  // and before each other one

protected:
    void ForgetNotes() { done_.clear(); }  // another song comes

private:
    struct Finger {
        bool isDown = false;
        engine::Ref<game::BoxBase> note;
        float length = 0;  // of the hold
        engine::Vector2 place;
    };

    void Consider(const game::GameController& play, game::BoxBase& note);
    static bool IsHolding(const Finger& finger);

    std::array<Finger, 8> fingers_;                // those for falling notes, then those for rising ones
    std::set<std::tuple<float, int, bool>> done_;  // notes, by their time, lane and direction: each is touched once
};

// Lucky stars would make every run another one.
void TakeStarsAway();
