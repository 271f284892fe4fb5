#pragma once

#include <string>

#include "tools/compose/Score.h"

namespace compose {

// How much of what is sung becomes arrows.
struct Difficulty {
    std::string ending;       // of the chart's file
    double leastDistance;     // beats between two arrows; the one on the weaker beat gives way
    double mostASecond = 10;  // on average in a bar
    bool hasDoubles = false;  // two arrows at once for the player, now and then
};
inline const Difficulty difficulties[] = {
    {.ending = "-easy", .leastDistance = 1, .mostASecond = 1.6},
    {.ending = "", .leastDistance = 0.5},
    {.ending = "-hard", .leastDistance = 0.25, .hasDoubles = true},
};

// The chart of a duel, as the game reads it. Arrows follow the melody from left to right, a tone that returns in a
// phrase mostly has the same arrow again, and one that is held becomes a long arrow. What is too quick for one thumb
// goes from hand to hand.
std::string MakeChart(const Score& score, const std::string& song, const Difficulty& difficulty);

// The beginning of a duel for one singer alone: what both sing, at the same height, with all arrows for the player.
std::string MakeTune(Score duel, const std::string& song);

}  // namespace compose
