#include "battle/rules/NoteTiming.h"

#include <gmock/gmock.h>

using namespace game;
using enum BonusTextState;

namespace {

TEST(NoteTiming, FingersHaveAsManySecondsAtEverySpeedUpToTwiceTheUsualOne) {
    const struct {
        const char* about;
        float speed;
        float secondsOff;
        BonusTextState grade;
    } cases[] = {
        {"usual speed", 6.25f, 0.079f, PERFECT},
        {"too early counts like too late", 6.25f, -0.079f, PERFECT},
        {"just outside", 6.25f, 0.081f, GOOD},
        {"good", 6.25f, 0.119f, GOOD},
        {"cool", 6.25f, 0.143f, COOL},
        {"bad", 6.25f, 0.145f, BAD},
        {"twice as fast, as many seconds", 12.5f, 0.079f, PERFECT},
        {"slower, too", 3, 0.079f, PERFECT},
        {"three times as fast needs better fingers", 18.75f, 0.053f, PERFECT},
        {"three times as fast, off", 18.75f, 0.054f, GOOD},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(NoteTiming::Judge(c.secondsOff * c.speed, NoteTiming::JudgeUnit(c.speed, 6.25f)), c.grade) << c.about;
    }
}

TEST(NoteTiming, AFingerMeansNotesNearTheLine) {
    const struct {
        const char* about;
        float distance, length;
        bool isOn, isNear, isMissed;
    } cases[] = {
        {"far before the line", 1.6f, 1.6f, false, false, false},
        {"a little before it", 1.5f, 1.6f, false, true, false},
        {"its front is on the line", 0.8f, 1.6f, true, true, false},
        {"its end is", -0.8f, 1.6f, true, true, false},
        {"it has gone past", -0.9f, 1.6f, false, true, false},
        {"too far", -2.4f, 1.6f, false, false, true},
        {"the end of a long note is on the line", -5.2f, 6, true, true, false},
        {"a long note that has gone past can't be begun", -5.3f, 6, false, false, false},
        {"and is missed when a short one would be", -6.8f, 6, false, false, true},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(NoteTiming::IsOnLine(c.distance, c.length), c.isOn) << c.about;
        EXPECT_EQ(NoteTiming::IsNearLine(c.distance, c.length, 1), c.isNear) << c.about;
        EXPECT_EQ(NoteTiming::IsMissed(c.distance, c.length, 1), c.isMissed) << c.about;
    }
}

}  // namespace
