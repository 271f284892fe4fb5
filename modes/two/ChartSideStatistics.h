#pragma once

#include "battle/charts/LevelData.h"

namespace game {

// How much each side of a chart has to play, and what that makes a point worth: with these ratios both sides can reach
// about the same score. A tap is one unit, a long note as many as taps would fit into it.
struct ChartSideStatistics {
    int firstSideUnits = 0, secondSideUnits = 0;      // of the player's notes, and of the opponent's
    float firstScoreRatio = 1, secondScoreRatio = 1;  // 2 together, with two decimals
    int totalUnits() const { return firstSideUnits + secondSideUnits; }

    explicit ChartSideStatistics(const LevelData& chart, bool hasSidesSwapped = false);
};

}  // namespace game
