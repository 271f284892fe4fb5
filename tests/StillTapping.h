#pragma once

#include <vector>

#include "engine/input/Input.h"
#include "tests/engine/World.h"

// Somebody has tapped notes on these places of the screen in turn, and goes on: five times a second, or more slowly.
inline void StillTap(World& game, const std::vector<engine::Vector2>& places, std::size_t taps = 8,
                     int framesEach = 12) {
    using enum engine::TouchPhase;
    constexpr int finger = 9;  // one that plays no notes
    for (std::size_t tap = 0; tap < taps; ++tap) {
        const engine::Vector2 place = places[tap % places.size()];
        engine::Input::FeedTouch(finger, Began, place);
        game.Step(3);
        engine::Input::FeedTouch(finger, Ended, place);
        game.Step(framesEach - 3);
    }
}
