#pragma once

#include <vector>

#include "tools/compose/Score.h"

namespace compose {

constexpr int sampleRate = 44100;

struct Stereo {
    float left = 0, right = 0;
};
using Sound = std::vector<Stereo>;

// Plays a score on instruments of our own. A looping song has the end of its last notes at its beginning, so that it
// joins without a seam.
Sound Render(const Score& score, bool loops);

}  // namespace compose
