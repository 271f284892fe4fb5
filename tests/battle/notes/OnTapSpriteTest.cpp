#include "battle/notes/OnTapSprite.h"

#include "engine/draw/Camera.h"
#include "engine/objects/Describe.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;
using enum TouchPhase;

namespace {

class Letters : public Component {
public:
    std::vector<std::string> heard;
    void OnTapSpriteDown(OnTapSprite& letter) { heard.push_back("down " + letter.object().name); }
    void OnTapSpriteUp(OnTapSprite& letter) { heard.push_back("up " + letter.object().name); }
};
DESCRIBE(Letters, BASE(Component) HANDLERS(OnTapSpriteDown, OnTapSpriteUp))

class PressedLetter : public testing::Test {
protected:
    PressedLetter() {
        Object::Create("camera").Add<Camera>();
        Object& object = Object::Create("A");
        object.Add<Collider>();
        letter = object.Add<OnTapSprite>();
        letters = Object::Create("letters").Add<Letters>();
        letter->messageObject = letters->object();
        world.Step();
    }
    void Touch(int finger, TouchPhase phase, Vector2 from = {}) {
        Input::FeedTouch(finger, phase, Vector2(Screen::Width(), Screen::Height()) / 2.0f + from);
        world.Step();
    }

    Game world;
    Ref<OnTapSprite> letter;
    Ref<Letters> letters;
    const Vector2 beside{300, 0};
};

TEST_F(PressedLetter, IsHeldByOneFinger) {
    Touch(0, Began, beside);
    Touch(1, Began);
    Touch(2, Began);
    EXPECT_THAT(letters->heard, ElementsAre("down A"));
    Touch(0, Ended, beside);  // now the finger that holds it is the first
    Touch(2, Ended);
    world.Step(3);
    EXPECT_THAT(letters->heard, ElementsAre("down A"));
    Touch(1, Ended);
    EXPECT_THAT(letters->heard, ElementsAre("down A", "up A"));
}

TEST_F(PressedLetter, IsLeftByAFingerThatSlidesOff) {
    Touch(0, Began);
    Touch(0, Moved, beside);
    EXPECT_THAT(letters->heard, ElementsAre("down A", "up A"));
    Touch(0, Moved);
    Touch(0, Ended);
    EXPECT_THAT(letters->heard, ElementsAre("down A", "up A"));
}

TEST_F(PressedLetter, CanBePressedAgainAfterACancelledTouch) {
    Touch(0, Began);
    Touch(0, Canceled);
    EXPECT_THAT(letters->heard, ElementsAre("down A"));
    Touch(0, Began);
    EXPECT_THAT(letters->heard, ElementsAre("down A", "up A", "down A"));
}

TEST_F(PressedLetter, LiesBelowThePauseScreen) {
    Time::SetScale(0);
    Touch(0, Began);
    Touch(0, Ended);
    EXPECT_THAT(letters->heard, IsEmpty());
}

}  // namespace
