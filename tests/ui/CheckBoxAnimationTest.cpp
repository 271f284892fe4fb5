#include "ui/CheckBoxAnimation.h"

#include "engine/time/Time.h"
#include "tests/Game.h"

using namespace game;

namespace {

class Box : public testing::Test {
protected:
    Box() {
        box->enable = Look("On");
        box->disable = Look("Off");
    }
    Ref<ImageAnimate> Look(const char* name) const {
        auto& look = Object::Create(name).Add<ImageAnimate>();
        look.object().Add<Image>();
        look.spriteList = pictures;
        look.timeChange = 0.1f;
        look.isLoop = look.autoPlay = false;
        return look;
    }
    static Shared<Sprite> Shown(const Ref<ImageAnimate>& look) { return look->object().Get<Image>()->sprite; }

    Game world;
    const std::vector<Shared<Sprite>> pictures{std::make_shared<Sprite>(), std::make_shared<Sprite>()};
    Ref<CheckBoxAnimation> box = Object::Create("Box").Add<CheckBoxAnimation>();
};

TEST_F(Box, ShowsItsStateAndPlaysTheChange) {
    world.Step();
    box->Init(true);
    EXPECT_FALSE(box->disable->object().IsActive());
    EXPECT_EQ(Shown(box->enable), pictures[1]);

    box->Toggle();
    EXPECT_FALSE(box->enable->object().IsActive());
    EXPECT_TRUE(box->disable->object().IsActive());
    EXPECT_EQ(Shown(box->disable), pictures[0]);
    world.Step(30);
    EXPECT_EQ(Shown(box->disable), pictures[1]);

    Time::SetScale(0);  // in a pause there is no time to play it
    box->Toggle();
    EXPECT_EQ(Shown(box->enable), pictures[1]);
    Time::SetScale(1);
}

TEST_F(Box, PlaysAlsoTheChangeToALookThatWasNeverShown) {
    box->disable->object().Get<Image>()->sprite = pictures[1];  // as authored
    box->disable->object().SetActive(false);
    world.Step();
    box->Toggle();
    world.Step();
    EXPECT_EQ(Shown(box->disable), pictures[0]);
    world.Step(30);
    EXPECT_EQ(Shown(box->disable), pictures[1]);
}

}  // namespace
