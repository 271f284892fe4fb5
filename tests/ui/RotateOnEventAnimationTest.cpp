/*
 * Turns a wheel by texts that give three angles, the seconds of a turn and how often to repeat it,
 * and counts the turns through a logic trigger.
 */
#include "ui/RotateOnEventAnimation.h"

#include "tests/Game.h"

using namespace game;

namespace {

class Wheel : public testing::Test {
protected:
    Wheel() {
        wheel = Object::Create("Wheel");
        animation = wheel->Add<RotateOnEventAnimation>();
        auto& trigger = wheel->Add<LogicTrigger>();
        trigger.onTrigger.Add(trigger, [this] { ++turns; });
        animation->SetLogicTrigger(&trigger);
    }

    Game world;
    Ref<Object> wheel;
    Ref<RotateOnEventAnimation> animation;
    int turns = 0;
};

TEST_F(Wheel, TurnsAsOftenAsItIsTold) {
    animation->RotateObject("0, 0, 720:0.5:3");
    world.Step(16, 0.1f);
    // Three turns of 0.5 seconds fit in the 1.6 that passed. The angle is 720 and not 2160, so
    // repeats do not add up.
    EXPECT_EQ(wheel->rotation.z, 720);
    EXPECT_EQ(turns, 3);

    animation->RotateObject("0,0,90:0.5:-1");  // for ever, until the next one
    world.Step(31, 0.1f);
    EXPECT_GE(turns, 8);
    wheel->rotation = {0, 0, -30};
    // This replaces the endless turning. The angle is set at once: -30 is the same as 330, and 330
    // + 40 = 370. Without a duration, endless repeats must neither hang nor fire the trigger.
    animation->RotateObjectByValue("0,0,40:0:-1");  // no time at all, for ever
    EXPECT_NEAR(wheel->rotation.z, 370, 0.01f);
    turns = 0;
    world.Step(10, 0.1f);
    EXPECT_EQ(turns, 0);
}

TEST_F(Wheel, IgnoresWhatItCannotRead) {
    // These lack a part or an axis, hold a word for a number, or give a fraction as the count.
    for (const char* text : {"", "90", "0,0,90:1", "0,0:1:1", "0,0,x:1:1", "0,0,90:fast:1", "0,0,90:1:1.5"}) {
        animation->RotateObject(text);
        world.Step(3);
        EXPECT_EQ(wheel->rotation, Vector3(0)) << text;
    }
}

}  // namespace
