#include "menus/settings/TapDelay.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace game;

namespace {

constexpr float beat = 500;

// What taps to all notes between two beats have in common, when there are notes on all beats but every fourth.
TapDelay Tapping(float delay, int from, int to, bool tapsRests) {
    const auto isNote = [](int at) { return at >= 0 && at % 4 != 3; };
    std::vector<float> offsets;
    for (int tap = from; tap < to; ++tap) {
        if (!tapsRests && !isNote(tap)) continue;
        const float unsteady = tap % 2 ? 25.0f : -25.0f;
        for (int note = tap - 3; note <= tap + 3; ++note) {
            const float offset = static_cast<float>(tap - note) * beat + delay + unsteady;
            if (isNote(note) && std::abs(offset) <= 1000) offsets.push_back(offset);
        }
    }
    return TapDelay::From(offsets);
}

TEST(TapDelay, IsWhatTheTapsHaveInCommonAndNotWhatIsNearest) {
    for (const float delay : {-30.0f, 0.0f, 60.0f, 200.0f, 300.0f, 400.0f, 600.0f}) {
        EXPECT_NEAR(Tapping(delay, 0, 12, false).delay, delay, 10) << "to the notes";
    }
    for (const float delay : {0.0f, 60.0f, 200.0f, 300.0f}) {
        EXPECT_NEAR(Tapping(delay, 0, 16, true).delay, delay, 10) << "to the beat";
    }
    EXPECT_FALSE(Tapping(200, 0, 4, false).IsSure());
    EXPECT_TRUE(Tapping(200, 0, 8, false).IsSure());
    EXPECT_EQ(TapDelay::From({}).taps, 0);
}

}  // namespace
