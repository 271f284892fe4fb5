/*
 * Plays lines on a label and reads how much of them is seen as time passes. Letters come one by
 * one, the whole line stays for a set time and is then cleared, unless typing or clearing is
 * switched off.
 */
#include "ui/TextAnimation.h"

#include "engine/objects/Object.h"
#include "tests/Game.h"

using namespace game;

namespace {

class Lyrics : public testing::Test {
protected:
    Lyrics() {
        Object& line = Object::Create("Line");
        animation = line.Add<TextAnimation>();
        animation->textUI = line.Add<Text>();
        // Play has to switch the line on itself, or no time would pass for it.
        line.SetActive(false);
    }
    // A visibleCharacters of -1 shows the whole text: the cast makes it the largest size, and
    // substr stops at the end.
    std::string Shown() const {
        const Text& label = *animation->textUI;
        return label.text.substr(0, static_cast<std::size_t>(label.visibleCharacters));
    }

    Game world;
    Ref<TextAnimation> animation;
};

TEST_F(Lyrics, AreTypedAndClearedAfterAWhile) {
    animation->timeDisplayBeforeHide = 3;
    animation->Play("Ten, ten, ten and ten are forty letters.");
    EXPECT_EQ(Shown(), "");
    world.Step(10, 0.1f);
    // A letter takes 0.05 seconds, so one second shows 20 of the 40 and the next one the rest.
    EXPECT_EQ(Shown(), "Ten, ten, ten and te");
    world.Step(10, 0.1f);
    EXPECT_EQ(animation->textUI->visibleCharacters, -1);
    // The 3 seconds count from the last letter: after 2.9 the line still stands, after 3.2 it is
    // gone.
    world.Step(29, 0.1f);
    EXPECT_NE(Shown(), "");
    world.Step(3, 0.1f);
    EXPECT_EQ(Shown(), "");
    EXPECT_TRUE(animation->object().IsActive());
}

TEST_F(Lyrics, GiveWayToTheNextLine) {
    animation->timeDisplayBeforeHide = 1;
    animation->Play("Typing this would take a while");
    // Half a second types 10 of these 30 letters. The rest of that typing must not go on in the
    // next line.
    world.Step(5, 0.1f);
    animation->isPlayAnimation = false;
    animation->Play("Next");
    EXPECT_EQ(Shown(), "Next");
    world.Step(9, 0.1f);
    EXPECT_EQ(Shown(), "Next");
    world.Step(3, 0.1f);
    EXPECT_EQ(Shown(), "");

    animation->autoHideWhenFinish = false;
    animation->Play("Last");
    world.Step(50, 0.1f);
    EXPECT_EQ(Shown(), "Last");
}

}  // namespace
