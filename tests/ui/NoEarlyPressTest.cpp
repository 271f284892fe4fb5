/*
 * Checks a guard on a panel that ignores touches meant for whatever was there before. The tests
 * show the panel, let some frames pass, tap on a button that fills it and count the clicks. The
 * guard holds on while the tapping goes on, but not for ever, and it does not concern keys.
 */
#include "ui/NoEarlyPress.h"

#include "engine/input/Input.h"
#include "tests/Game.h"
#include "tests/StillTapping.h"
#include "ui/BackKey.h"

using namespace game;

namespace {

class EarlyPress : public testing::Test {
protected:
    // Members are made before this body runs, so game and clicks are ready although they are
    // declared further down.
    EarlyPress() {
        game.Open("Menu");
        button().onClick.Add(button(), [this] { ++clicks; });
    }
    // FindObject does not reach inactive objects, so the search starts at Screen, which is active,
    // and Find goes on to the hidden panel.
    static Object& panel() { return *Scenes::FindObject("Screen")->Find("Panel"); }
    static Button& button() { return *panel().Find("Go")->Get<Button>(); }
    void Touch(TouchPhase phase) {
        Input::FeedTouch(0, phase, place);
        game.Step();
    }
    void Tap() {
        Touch(TouchPhase::Began);
        Touch(TouchPhase::Ended);
    }

    Game game{{{"scenes/Menu.xml", R"(<scene><object name="Screen"><Canvas/>
        <object name="Panel" stretch="1 1" active="false"><NoEarlyPress/>
            <object name="Go" stretch="1 1"><Button/><BackKey/></object>
        </object></object></scene>)"}}};
    const Vector2 place{360, 640};
    int clicks = 0;
};

TEST_F(EarlyPress, IsLeftAloneWheneverThePanelComesUp) {
    for (int round = 0; round < 2; ++round) {
        clicks = 0;
        panel().SetActive(true);
        game.Step(6);
        // What counts is when a touch began: lifting it more than 60 frames later does not turn it
        // into a click.
        Touch(TouchPhase::Began);
        Touch(TouchPhase::Moved);
        game.Step(60);
        Touch(TouchPhase::Ended);
        EXPECT_EQ(clicks, 0) << "it came down too early, however long it stays";
        Tap();
        EXPECT_EQ(clicks, 1);
        panel().SetActive(false);
        game.Step(60);
    }
}

TEST_F(EarlyPress, IsAlsoThatOfWhoTapsOn) {
    panel().SetActive(true);
    StillTap(game, {place});
    EXPECT_EQ(clicks, 0);
    game.Step(20);
    Tap();
    // This tap follows the last one without a rest, so it shows that an accepted tap does not wake
    // the guard again.
    Tap();
    EXPECT_EQ(clicks, 2) << "after a rest, it is an answer, and so is all that follows";
}

TEST_F(EarlyPress, IsAlsoThatOfWhoTapsToASlowSong) {
    panel().SetActive(true);
    // The tapping starts only after 18 frames and still has to be ignored, while a rest of 12
    // frames after it is enough.
    game.Step(18);
    StillTap(game, {place}, 3, 30);
    EXPECT_EQ(clicks, 0);
    game.Step(12);
    Tap();
    EXPECT_EQ(clicks, 1);
}

TEST_F(EarlyPress, AnswersAtOnceWhereNobodyTapped) {
    panel().SetActive(true);
    game.Step(40);
    Tap();
    EXPECT_EQ(clicks, 1);
}

TEST_F(EarlyPress, IsNoExcuseForAButtonThatNeverWorks) {
    panel().SetActive(true);
    StillTap(game, {place});
    // Somebody who never pauses must get through in the end, or the panel could not be left. The
    // second run of taps therefore has to bring clicks.
    StillTap(game, {place});
    EXPECT_GT(clicks, 3);
}

TEST_F(EarlyPress, IsNeverThatOfTheBackKey) {
    panel().SetActive(true);
    game.Step();
    // One frame after the panel came up, a touch would be ignored, as the first test shows even
    // for 6 frames. The key must click all the same.
    Input::FeedKey("Escape", true);
    game.Step(3);
    EXPECT_EQ(clicks, 1);
}

}  // namespace
