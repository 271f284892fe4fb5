#include "menus/settings/TapDelay.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game {
namespace {

// Who taps every beat agrees with several delays, a beat apart from each other. The one that sounds can have is meant:
// those of a loudspeaker are late by almost nothing, those of wireless headphones by up to 0.4 s.
constexpr float usual = 150;
float Likelihood(float delay) { return 1 - 0.6f * std::abs(delay - usual) / 1000; }

}  // namespace

TapDelay TapDelay::From(std::vector<float> offsets) {
    std::ranges::sort(offsets);
    TapDelay found;
    float most = 0;
    for (const float middle : offsets) {
        const auto first = std::ranges::lower_bound(offsets, middle - reach);
        const auto end = std::ranges::upper_bound(offsets, middle + reach);
        const auto count = static_cast<float>(end - first);
        const float weight = count * Likelihood(middle);
        if (weight <= most) continue;
        most = weight;
        found = {std::accumulate(first, end, 0.0f) / count, static_cast<int>(count)};
    }
    return found;
}

}  // namespace game
