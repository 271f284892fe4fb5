#include "battle/rules/PlayScoring.h"

#include <algorithm>

namespace game::PlayScoring {
namespace {

// Whole numbers as far as possible: 19 of 20 are 95 %, not 94.99.
float Percent(long share, long whole) { return static_cast<float>(share * 10000 / whole) / 100; }

}  // namespace

float Accuracy(const Hits& hits) {
    const long all = hits.perfect + hits.good + hits.cool + hits.bad + hits.missed;
    const long quarters = 4L * hits.perfect + 3L * hits.good + 2L * hits.cool + hits.bad;
    return all == 0 ? 100 : Percent(quarters, 4 * all);
}

float PerfectPercent(int perfect, int passedNotes) { return passedNotes == 0 ? 0 : Percent(perfect, passedNotes); }

int TopPercent(float accuracy, float perfectPercent) {
    return std::clamp(static_cast<int>(200 - 2 * accuracy - perfectPercent / 2), 1, 99);
}

}  // namespace game::PlayScoring
