#include "battle/rules/PlayScoring.h"

#include <gmock/gmock.h>

using namespace game;

namespace {

TEST(PlayScoring, APlayIsWorthWhatItsNotesWere) {
    const struct {
        const char* about;
        PlayScoring::Hits hits;
        int passed;
        float accuracy, perfectPercent;
        int topPercent;
    } cases[] = {
        {"nothing yet", {}, 0, 100, 0, 1},
        {"all perfect", {.perfect = 7}, 7, 100, 100, 1},
        {"only misses", {.missed = 3}, 3, 0, 0, 99},
        {"one of each", {1, 1, 1, 1, 1}, 5, 50, 20, 90},
        {"cut, not rounded", {.perfect = 2, .missed = 1}, 3, 66.66f, 66.66f, 33},
        {"19 of 20 are 95 percent", {.perfect = 19, .missed = 1}, 20, 95, 95, 1},
        {"bad ones are better than none", {.bad = 4}, 4, 25, 0, 99},
    };
    for (const auto& c : cases) {
        const float accuracy = PlayScoring::Accuracy(c.hits);
        const float perfect = PlayScoring::PerfectPercent(c.hits.perfect, c.passed);
        EXPECT_FLOAT_EQ(accuracy, c.accuracy) << c.about;
        EXPECT_FLOAT_EQ(perfect, c.perfectPercent) << c.about;
        EXPECT_EQ(PlayScoring::TopPercent(accuracy, perfect), c.topPercent) << c.about;
    }
}

}  // namespace
