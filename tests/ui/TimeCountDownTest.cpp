/*
 * Runs a countdown that writes the seconds left to its label and reports them, and then the end,
 * through two callbacks. Both write to one list, so that their order is checked too. The lengths
 * of the frames are part of the tests: a frame that skips several seconds makes one report.
 */
#include "ui/TimeCountDown.h"

#include "engine/time/Time.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;

namespace {

struct TimeCountDownTest : testing::Test {
    Game world;
    // Members are made in this order, and it matters: the label needs a world, and the countdown
    // is added to the object of the label.
    Text& label = Object::Create("Label").Add<Text>();
    TimeCountDown& count = label.object().Add<TimeCountDown>();
    std::vector<std::string> heard;

    void Run(int seconds) {
        count.StartRun(
            seconds, [this](bool) { heard.push_back("end"); },
            [this](int second) { heard.push_back(std::to_string(second)); });
    }
};

TEST_F(TimeCountDownTest, TellsEverySecondAndTheEndAlsoWhileTheGameStandsStill) {
    Run(3);
    world.Step();
    EXPECT_EQ(label.text, "3") << "a screen starts it before it has seen its first frame";
    Time::SetScale(0);
    world.Step(33, 0.11f);
    EXPECT_THAT(heard, ElementsAre("2", "1", "0", "end"));
    EXPECT_EQ(label.text, "0");

    heard.clear();
    Run(3);
    // With 2.5 of 3 seconds gone at once, 2 is passed over. The 0.5 left are shown rounded up to
    // 1, while GetTime cuts them to 0.
    world.Step(1, 2.5f);
    EXPECT_THAT(heard, ElementsAre("1")) << "a long frame is one step";
    EXPECT_EQ(count.GetTime(), 0);
    count.Stop();
    world.Step(10, 1);
    EXPECT_THAT(heard, ElementsAre("1"));
    EXPECT_EQ(label.text, "1");
}

TEST_F(TimeCountDownTest, ShowsNothingBelowZeroAfterAWhileInAnotherWindow) {
    Run(3);
    world.Step();
    // A minute is far more than the 3 seconds, and the label must stop at 0 instead of showing
    // what is left as a negative number.
    world.Step(1, 60);
    EXPECT_EQ(label.text, "0");
    world.Step();
    EXPECT_EQ(heard.back(), "end");
}

TEST_F(TimeCountDownTest, CanBeginAgainAtItsEnd) {
    // The new run starts inside the callback of the old one, which must not stop it afterwards.
    // The first run has no callback for its seconds, so what is heard comes from the second.
    count.StartRun(1, [this](bool) { Run(1); }, {});
    world.Step(60, 0.11f);
    EXPECT_THAT(heard, ElementsAre("0", "end"));
}

TEST_F(TimeCountDownTest, BeginsByItselfWithATimeFromTheScene) {
    // Nobody calls StartRun here. 3725.5 is 3600 + 2 * 60 + 5.5, and the half second is dropped.
    count.time = 3725.5f;
    count.isTimeFormat = true;
    count.endTxt = " left";
    world.Step();
    EXPECT_EQ(label.text, "1h 2m 5sec left");
}

}  // namespace
