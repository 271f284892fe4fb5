#include "modes/joystick/PlayerMoveController.h"

#include "engine/input/Input.h"
#include "engine/interface/Canvas.h"
#include "tests/Game.h"

using namespace game;

namespace {

class MovedByAStick : public testing::Test {
protected:
    MovedByAStick() {
        game.Write("scenes/Stick.xml", R"(<scene>
            <object name="Target" position="0 0 3"/><object name="Low" position="-100 -100"/><object name="High" position="100 100"/>
            <object name="Canvas"><Canvas/><object name="Stick" size="200 200"><Image/><Joystick knob="Knob"/><object name="Knob"/></object></object>
            <object name="Mover"><PlayerMoveController inputControl="Stick" target="Target" boundaryTransform1="Low" boundaryTransform2="High"/></object>
        </scene>)");
        game.Open("Stick");
        mover = Scenes::Find<PlayerMoveController>();
    }
    Vector3 Move(Vector2 stick, int frames = 1, float seconds = 1 / 60.0f) {
        mover->target->position = {0, 0, 3};
        Input::FeedStick(stick);
        game.Step(frames, seconds);
        return mover->target->position;
    }

    Game game;
    Ref<PlayerMoveController> mover;
};

TEST_F(MovedByAStick, GoesAsFarAtEveryFrameRateAndNotPastTheCorners) {
    const struct {
        Vector2 stick;
        Vector2 step;
    } cases[] = {{{0.5f, 0.25f}, {5, 2.5f}}, {{-0.2f, 0.8f}, {-1.25f, 5}}, {{-1, -1}, {-5, -5}}, {{0, 0}, {0, 0}}};
    for (const auto& [stick, step] : cases) {
        for (const int frames : {1, 4}) {
            const Vector3 place = Move(stick, frames, 1 / 60.0f / static_cast<float>(frames));
            EXPECT_NEAR(place.x, step.x, 0.001f);
            EXPECT_NEAR(place.y, step.y, 0.001f);
            EXPECT_EQ(place.z, 3);
        }
    }
    EXPECT_EQ(Move({1, -0.5f}, 60), Vector3(100, -100, 3));
    mover->canMove = false;
    EXPECT_EQ(Move({1, 0}), Vector3(0, 0, 3));
}

TEST_F(MovedByAStick, FollowsAThumbAlsoBesideTheStick) {
    const auto& stick = *mover->inputControl;
    const Vector2 middle = Vector2(stick.object().WorldPosition());
    const float unit = Scenes::Find<Canvas>()->ScaleFactor();
    const auto touch = [&](TouchPhase phase, Vector2 from) {
        Input::FeedTouch(0, phase, middle + from * unit);
        game.Step();
        return stick.Value();
    };
    EXPECT_NEAR(touch(TouchPhase::Began, {50, 0}).x, 0.5f, 0.01f);
    EXPECT_NEAR(touch(TouchPhase::Moved, {0, 400}).y, 1, 0.01f);
    EXPECT_NEAR(stick.knob->position.y, 100, 1);
    EXPECT_EQ(touch(TouchPhase::Ended, {0, 400}), Vector2());
    EXPECT_EQ(stick.knob->position, Vector3());
}

}  // namespace
