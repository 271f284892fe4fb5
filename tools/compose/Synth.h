#pragma once

#include <vector>

#include "tools/compose/Score.h"

namespace compose {

struct Stereo {
    float left = 0, right = 0;
};
using Sound = std::vector<Stereo>;

// Plays a score, mixes its tracks and brings them to its loudness. A looping song has the end of its last notes at its
// beginning, so that it joins without a seam. A duel comes as two sounds of the same length that are played together:
// the band, and the voices.
std::vector<Sound> Render(const Score& score);

}  // namespace compose
