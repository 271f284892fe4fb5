// A thumb on the ball.
#include "engine/input/Input.h"
#include "modes/ball/Player.h"
#include "modes/ball/SkylaneGameManager.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

class Steering : public WholePlay {
protected:
    void SetUp() override {
        Start(GameMode::SkylaneFreePlay);
        fingers = std::make_unique<Nobody>();
        StepUntil([&] { return Ball().isMoving; });
    }
    Player& Ball() const { return *SkylaneGameManager::ins->player; }
    void Touch(TouchPhase phase, float x, float y = 200, int frames = 30) {
        Input::FeedTouch(0, phase, {x, y});
        game.Step(frames);
    }

private:
    struct Nobody : Fingers {
        void Move(const GameController&) override {}
    };
};

TEST_F(Steering, TakesTheBallAlongFromWhereItIs) {
    Touch(TouchPhase::Began, 100);
    EXPECT_NEAR(Ball().lateralOffset, 0, 1e-3f) << "wherever the thumb comes down";
    Touch(TouchPhase::Moved, 200);
    const float way = Ball().lateralOffset;
    EXPECT_GT(way, 1.5f);
    Touch(TouchPhase::Moved, 200, 900);
    EXPECT_NEAR(Ball().lateralOffset, way, 0.01f) << "a thumb swings up and down, too";
    Touch(TouchPhase::Ended, 200);
    Touch(TouchPhase::Began, 600);
    EXPECT_NEAR(Ball().lateralOffset, way, 0.01f);

    Touch(TouchPhase::Moved, 2000);
    EXPECT_NEAR(Ball().lateralOffset, 5, 0.01f) << "the edge of the road";
    Touch(TouchPhase::Moved, 1900);
    EXPECT_NEAR(Ball().lateralOffset, 5 - way, 0.01f) << "the way back counts at once";
}

TEST_F(Steering, IsAsQuickOnEveryDisplay) {
    Touch(TouchPhase::Began, 300, 200, 1);
    Input::FeedTouch(0, TouchPhase::Moved, {400, 200});
    game.Step(6);
    const float way = Ball().lateralOffset;
    Touch(TouchPhase::Moved, 300, 200, 60);
    EXPECT_NEAR(Ball().lateralOffset, 0, 1e-3f);
    Input::FeedTouch(0, TouchPhase::Moved, {400, 200});
    game.Step(3, 1 / 30.0f);
    EXPECT_NEAR(Ball().lateralOffset, way, 1e-3f);
}

}  // namespace
