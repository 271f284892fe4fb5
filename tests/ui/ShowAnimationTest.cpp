/*
 * Takes a panel through its ways of appearing and going, measured by position, scale, alpha and
 * rotation. Activating the panel puts it into its hidden state at once and then plays it towards
 * its resting state; HideAnimation plays the way back. Deactivating it midway cuts the animation
 * short, after which the next showing must still end at the same resting state.
 */
#include "ui/ShowAnimation.h"

#include "engine/interface/Image.h"
#include "tests/Game.h"

using namespace game;

namespace {

class Panel : public testing::Test {
protected:
    // The panel is built inactive because activation starts the animation, which has to know its
    // type by then. Its place and scale are unlike the usual 0 and 1, so that a resting state
    // which got lost would show.
    void Create(ShowAnimType type) {
        panel = Object::Create("Panel");
        panel->SetActive(false);
        panel->position = {100, 20, 0};
        panel->scale = {2, 2, 1};
        panel->Add<Image>();
        animation = panel->Add<ShowAnimation>();
        animation->showAnimType = type;
    }

    Game world;
    Ref<Object> panel;
    Ref<ShowAnimation> animation;
};

TEST_F(Panel, ComesInAndGoesInItsOwnWay) {
    // The hidden values follow from the resting state in Create: a move begins 3000 away, as in 20
    // - 3000 = -2980 or 100 + 3000 = 3100, and ZOOM_IN begins at five times the scale, 2 * 5 = 10.
    const struct {
        ShowAnimType type;
        Vector3 position, scale;  // while it is hidden
        float alpha = 1;
    } cases[] = {
        {ShowAnimType::ZOOM_IN, {100, 20, 0}, {10, 10, 5}},
        {ShowAnimType::ZOOM_OUT, {100, 20, 0}, {0, 0, 0}},
        {ShowAnimType::MOVE_FROM_BOTTOM, {100, -2980, 0}, {2, 2, 1}},
        {ShowAnimType::MOVE_FROM_TOP, {100, 3020, 0}, {2, 2, 1}},
        {ShowAnimType::MOVE_FROM_LEFT, {-2900, 20, 0}, {2, 2, 1}},
        {ShowAnimType::MOVE_FROM_RIGHT, {3100, 20, 0}, {2, 2, 1}},
        {ShowAnimType::FADE, {100, 20, 0}, {2, 2, 1}, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.type));
        Create(c.type);
        const auto expectHidden = [&] {
            EXPECT_EQ(panel->position, c.position);
            EXPECT_EQ(panel->scale, c.scale);
            EXPECT_EQ(panel->Get<Image>()->color.a, c.alpha);
        };
        const auto expectShown = [&] {
            EXPECT_EQ(panel->position, Vector3(100, 20, 0));
            EXPECT_EQ(panel->scale, Vector3(2, 2, 1));
            EXPECT_EQ(panel->Get<Image>()->color.a, 1);
        };
        panel->SetActive(true);
        // This has to hold before a frame passes, or the panel would flash up at its resting place
        // first.
        expectHidden();
        world.Step(32);
        expectShown();
        animation->HideAnimation();
        world.Step(32);
        expectHidden();

        panel->SetActive(false);
        panel->SetActive(true);
        world.Step(10);
        // The halfway state must not be taken for the resting one, or the next showing would end
        // there.
        panel->SetActive(false);  // in the middle of its way
        expectHidden();
        panel->SetActive(true);
        world.Step(32);
        expectShown();
    }
}

TEST_F(Panel, StandsStraightAgainWhenItsShakingIsCutOff) {
    // SHAKE turns the panel instead of moving it, so it has no row in the table above. Its
    // rotation must be back at 0 as soon as the panel is switched off.
    Create(ShowAnimType::SHAKE);
    panel->SetActive(true);
    world.Step(5);
    EXPECT_NE(panel->rotation, Vector3(0));
    panel->SetActive(false);
    EXPECT_EQ(panel->rotation, Vector3(0));
}

TEST_F(Panel, EndsAtAPlaceThatItIsGiven) {
    Create(ShowAnimType::MOVE_FROM_LEFT);
    animation->delayTime = 1;
    panel->SetActive(true);
    // The place is given after activation but within the delay, so it has to be read late. Until
    // then the panel waits 3000 to the left of either place, at -2900 or -2950, and both pass the
    // check.
    animation->defaultPosition = {50, 20};
    world.Step(50);
    EXPECT_LE(panel->position.x, -2900);
    world.Step(50);
    EXPECT_EQ(panel->position.x, 50);
}

}  // namespace
