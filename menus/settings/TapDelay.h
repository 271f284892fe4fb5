#pragma once

#include <vector>

namespace game {

// By how much somebody taps late who taps to a sound. Whoever hears a song late may tap nearer to the next note than to
// the one that is meant, so a single tap tells little: what counts is the delay that most taps have in common.
struct TapDelay {
    static constexpr float reach = 100;  // milliseconds around it in which a person taps
    static constexpr int enough = 6;     // taps that say the same

    float delay = 0;  // milliseconds
    int taps = 0;     // that agree on it

    bool IsSure() const { return taps >= enough; }

    // From the milliseconds between each tap and all that it may have been meant for.
    static TapDelay From(std::vector<float> offsets);
};

}  // namespace game
