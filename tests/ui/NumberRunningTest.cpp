/*
 * Runs a label from one number to another and checks the text on the way, the exact end value and
 * that the callback comes once.
 */
#include "ui/NumberRunning.h"

#include "tests/Game.h"

using namespace game;

namespace {

class Counter : public testing::Test {
protected:
    Counter() {
        Object& object = Object::Create("Coins");
        label = object.Add<Text>();
        number = object.Add<NumberRunning>();
        world.Step(1, 0.02f);
    }
    void Run(double from, double to, float seconds) {
        number->startRun(from, to, seconds, [this] { ++ends; });
    }

    Game world;
    Ref<Text> label;
    Ref<NumberRunning> number;
    int ends = 0;
};

TEST_F(Counter, TakesTheGivenTimeInEqualSteps) {
    number->isDotFormat = true;
    number->setPrefix("x");
    Run(1000, 2000, 1);
    // After 49 of the 50 frames that make a second, the label shows 1000 + 1000 * 49 / 50 = 1980.
    world.Step(49, 0.02f);
    EXPECT_EQ(label->text, "x1,980");
    EXPECT_EQ(ends, 0);
    world.Step(1, 0.02f);
    EXPECT_EQ(label->text, "x2,000");
    world.Step(5, 0.02f);
    EXPECT_EQ(ends, 1);
}

TEST_F(Counter, ReachesEveryNumberOnce) {
    // Small distances may not use up their time: 0 to 10 has to arrive within 10 frames, though a
    // second has 50. Equal ends and a time of 0 leave nothing to divide by, and 1e12 does not fit
    // in 32 bits.
    const struct {
        double from, to;
        float seconds;
        int frames;  // that it may take
    } cases[] = {{0, 10, 1, 10}, {10, 0, 1, 10}, {7, 7, 1, 1}, {7, 7, 0, 1}, {0, 1e12, 0, 1}};
    for (const auto& c : cases) {
        ends = 0;
        Run(c.from, c.to, c.seconds);
        world.Step(c.frames, 0.02f);
        EXPECT_EQ(label->text, Format("{0}", c.to));
        // Extra frames, to catch a callback that comes again after the end.
        world.Step(3, 0.02f);
        EXPECT_EQ(ends, 1) << c.from << " to " << c.to;
    }
}

}  // namespace
