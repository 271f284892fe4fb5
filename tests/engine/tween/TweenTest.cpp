#include "engine/tween/Tween.h"

#include "engine/interface/Text.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Lamp : public Component {
public:
    float light = 1;
    Color color;
    std::vector<std::string> told;

    void Ring() { told.push_back("ring"); }
};
DESCRIBE(Lamp, BASE(Component))

class TweenTest : public testing::Test {
protected:
    World world;
    Object& object = Object::Create("lamp");
    Lamp& lamp = object.Add<Lamp>();

    // In ten frames.
    void HalfASecond() { world.Step(10, 0.05f); }
    std::vector<std::string> Told() { return std::exchange(lamp.told, {}); }
};

TEST_F(TweenTest, BeginsWhereTheValueIsWhenTheDelayEnds) {
    Tween(lamp, &Lamp::light, 3, 1).After(1).Eased(Ease::Linear);
    Tween(lamp, &Lamp::color, &Color::a, 0, 1);
    lamp.color.r = 0.5f;
    HalfASecond();
    EXPECT_FLOAT_EQ(lamp.color.a, 0.25f) << "ends slowly, if nothing else is said";
    lamp.light = 2;
    HalfASecond();
    HalfASecond();
    EXPECT_NEAR(lamp.light, 2.5f, 0.001);
    HalfASecond();
    EXPECT_EQ(lamp.light, 3);
    EXPECT_EQ(lamp.color, (Color{0.5f, 1, 1, 0}));
}

TEST_F(TweenTest, WhatTakesNoTimeIsOverWithItsStatement) {
    object.SetActive(false);
    MoveY(object, -10, 0).Then(lamp, &Lamp::Ring);
    EXPECT_EQ(object.position.y, -10);
    EXPECT_THAT(Told(), ElementsAre("ring"));
    Sequence()
        .Append(ScaleTo(object, 2, 0))
        .Call(lamp, [this] { EXPECT_EQ(object.scale.x, 2); })
        .Append(Fade(nullptr, 0, 0));
    EXPECT_EQ(object.scale.x, 2);
    MoveY(object, 5, 0).After(0.1f);
    EXPECT_EQ(object.position.y, -10) << "a delay is time";
    MoveY(object, 7, 0).Repeat();
    EXPECT_EQ(object.position.y, 7);
    EXPECT_EQ(Tweens::AreRunning(object), true);
    world.Step(10);
    EXPECT_EQ(object.position.y, 5);
    EXPECT_EQ(Tweens::AreRunning(object), false);
}

TEST_F(TweenTest, HandsEveryStepToASetter) {
    std::vector<float> steps;
    Tween(lamp, 0.0f, 4.0f, 0.2f, [&](float speed) { steps.push_back(speed); }).Eased(Ease::Linear);
    world.Step(10, 0.05f);
    EXPECT_THAT(steps, ElementsAre(testing::FloatEq(1), testing::FloatEq(2), testing::FloatEq(3), 4));
}

TEST_F(TweenTest, ASequenceRepeatsFromItsBeginning) {
    object.scale = {1, 1, 1};
    Sequence pulse;
    pulse.Append(ScaleTo(object, 1.3f, 0.15f)).Join(MoveY(object, 1, 0.1f));
    pulse.Call(lamp, [this] { lamp.told.push_back(Format("{0:0.0}", object.scale.x)); });
    pulse.Append(ScaleTo(object, 1, 0.15f)).Wait(0.1f);
    pulse.Repeat(2).Id("pulse").Then(lamp, &Lamp::Ring);
    EXPECT_THAT(Told(), IsEmpty());
    world.Step(3, 0.1f);
    EXPECT_THAT(Told(), ElementsAre("1.3"));
    EXPECT_EQ(object.position.y, 1);
    world.Step(1, 0.101f);
    EXPECT_LT(object.position.y, 0.1f) << "everything is back where it was";
    world.Step(1, 10);
    EXPECT_THAT(Told(), ElementsAre("1.3", "ring")) << "a long frame leaves nothing out";
    EXPECT_EQ(object.scale.x, 1);
}

TEST_F(TweenTest, EndsWhereItIsOrAtItsEnd) {
    Tween(lamp, &Lamp::light, 5, 1).Then(lamp, &Lamp::Ring);
    HalfASecond();
    Tweens::Kill(lamp);
    const float light = lamp.light;
    HalfASecond();
    EXPECT_EQ(lamp.light, light);
    EXPECT_THAT(Told(), IsEmpty());

    Text& label = object.Add<Text>();
    TypeOut(label, "<color=#FF0000>Hel</color>lo", 1).Id("line").Then(lamp, &Lamp::Ring);
    Sequence().Wait(0.3f).Call(lamp, [this] { lamp.told.push_back("voice"); }).Repeat().Id("line");
    HalfASecond();
    EXPECT_EQ(label.visibleCharacters, 2) << "tags are no letters";
    EXPECT_THAT(Told(), ElementsAre("voice"));
    Tweens::Finish("line");
    EXPECT_EQ(label.visibleCharacters, -1);
    EXPECT_THAT(Told(), ElementsAre("ring")) << "the endless one just stops";
    EXPECT_FALSE(Tweens::AreRunning("line"));

    TypeOut(label, "Hello", 0.6f);
    HalfASecond();
    TypeOut(label, "Goodbye", 1);
    HalfASecond();
    EXPECT_EQ(label.text, "Goodbye");
    EXPECT_EQ(label.visibleCharacters, 3) << "the end of an earlier text shows nothing of the next";
    label.text = "Goodbye for ever";
    world.Step();
    EXPECT_EQ(label.visibleCharacters, -1) << "what is written over it is not typed";
}

TEST_F(TweenTest, MayBeFinishedByItsOwnSteps) {
    std::vector<float> steps;
    const auto skip = [&](float step) {
        steps.push_back(step);
        Tweens::Finish(lamp);
    };
    Tween(lamp, 0.0f, 1.0f, 1, skip).Eased(Ease::Linear).Then(lamp, &Lamp::Ring);
    world.Step(2, 0.25f);
    EXPECT_THAT(steps, ElementsAre(0.25f, 1));
    EXPECT_THAT(Told(), ElementsAre("ring"));
}

TEST_F(TweenTest, DiesWithWhatItChanges) {
    Object& other = Object::Create("other");
    MoveY(other, 5, 1).Then(lamp, &Lamp::Ring);
    Sequence().Append(MoveY(other, 1, 0.1f)).Append(ScaleTo(other, 2, 0.1f)).Repeat().Id("endless");
    MoveY(object, 5, 1).Then(other, [] { FAIL() << "its owner is gone"; });
    Tween(lamp, 0.0f, 1.0f, 1, [](float) { throw std::runtime_error("blown fuse"); });
    world.Step();
    other.DestroyNow();
    world.Step(70);
    EXPECT_FALSE(Tweens::AreRunning("endless"));
    EXPECT_EQ(object.position.y, 5);
    EXPECT_THAT(Told(), IsEmpty());
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("blown fuse")));
}

TEST_F(TweenTest, StandsStillWithTheGameTimeUnlessItIsReal) {
    Time::SetScale(0);
    MoveY(object, 1, 0.1f);
    ScaleTo(object, 2, 0.1f).InRealTime();
    HalfASecond();
    EXPECT_EQ(object.position.y, 0);
    EXPECT_EQ(object.scale.y, 2);
}

TEST_F(TweenTest, RoutinesWaitForItsEnd) {
    lamp.StartRoutine([](Lamp& lamp) -> Routine {
        co_yield MoveY(lamp.object(), 1, 0.1f).Eased(Ease::Linear);
        lamp.told.push_back("there");
        co_yield Sequence().Append(MoveY(lamp.object(), 0, 0.1f)).Wait(0.1f);
        lamp.told.push_back("back");
        co_yield MoveY(lamp.object(), 1, 100).Id("far");
        lamp.told.push_back("killed");
    }(lamp));
    world.Step(2, 0.05f);
    EXPECT_EQ(object.position.y, 1);
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("there"));
    world.Step(4, 0.05f);
    EXPECT_THAT(Told(), IsEmpty());
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("back"));
    Tweens::Kill("far");
    world.Step();
    EXPECT_THAT(Told(), ElementsAre("killed"));
}

TEST_F(TweenTest, TurnsTheWayThatIsAskedFor) {
    const struct {
        const char* name;
        Tween (*tween)(Ref<Object>, Vector3, float);
        float from, to, half, end;
    } cases[] = {
        {"two full turns", TurnTo, 0, 720, 360, 720},
        {"on from where it is", TurnBy, 90, 360, 270, 450},
    };
    for (const auto& each : cases) {
        object.rotation.z = each.from;
        each.tween(object, {0, 0, each.to}, 1).Eased(Ease::Linear);
        HalfASecond();
        EXPECT_NEAR(object.rotation.z, each.half, 0.01) << each.name;
        HalfASecond();
        EXPECT_NEAR(object.rotation.z, each.end, 0.01) << each.name;
    }
}

TEST_F(TweenTest, MovesInTheWorldWhateverTheParentDoes) {
    Object& parent = Object::Create("parent");
    object.SetParent(&parent);
    MoveYInWorld(object, 3, 1);
    HalfASecond();
    parent.position = {10, 10, 0};
    HalfASecond();
    EXPECT_NEAR(object.WorldPosition().x, 10, 0.001) << "the other axis goes with the parent";
    EXPECT_NEAR(object.WorldPosition().y, 3, 0.001);
}

TEST_F(TweenTest, ShakesAndComesBack) {
    object.position = {3, 4, 5};
    Shake(object, &Object::position, {0.5f, 0.2f, 0}, 1);
    Punch(object, &Object::rotation, {0, 0, 30}, 1, 4, 0);
    Vector2 farthest;
    for (int frame = 0; frame < 59; ++frame) {
        world.Step();
        const Vector3 away = object.position - Vector3(3, 4, 5);
        farthest = {std::max(farthest.x, std::abs(away.x)), std::max(farthest.y, std::abs(away.y))};
        EXPECT_EQ(away.z, 0);
        EXPECT_GE(object.rotation.z, 0) << "without elasticity it never swings to the other side";
    }
    EXPECT_THAT(farthest.x, testing::AllOf(testing::Gt(0.05f), testing::Le(0.5f)));
    EXPECT_THAT(farthest.y, testing::AllOf(testing::Gt(0.02f), testing::Le(0.2f)));
    world.Step(2);
    EXPECT_EQ(object.position, Vector3(3, 4, 5));
    EXPECT_EQ(object.rotation.z, 0);
}

}  // namespace
