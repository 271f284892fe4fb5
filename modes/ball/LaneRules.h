#pragma once

#include "modes/ball/SkylaneTuning.h"

namespace game {

// Where the road goes on: a note that is sung to the left leads to the left, and the farther the more time there is.
struct LaneRules {
    static constexpr int count = 5, middle = 2;

    static const VUDChangeLaneConfig& ConfigFor(int experience);
    // From the lane of the last platform, by the directions of both notes. `isFar` is drawn by lot for each step.
    static int NextLane(int lane, int lastDirection, int direction, float gap, const VUDChangeLaneConfig& config,
                        bool isFar);
    static float PositionOf(int lane) { return static_cast<float>(lane - middle) * 2; }
};

}  // namespace game
