#include "ui/ImageAnimate.h"

#include "core/settings/SettingController.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;

namespace {

class FlipBook : public testing::Test {
protected:
    FlipBook() {
        for (auto& page : pages) page = std::make_shared<Sprite>();
        Object& object = Object::Create("flip-book");
        picture = object.Add<SpriteRenderer>();
        book = object.Add<ImageAnimate>();
        book->spriteList = {pages[0], pages[1], pages[2]};
        book->dataList = {{"press", {pages[3]}}};
        book->timeChange = 0.1f;
    }
    int Page() const { return static_cast<int>(std::ranges::find(pages, picture->sprite) - pages); }
    std::vector<int> Pages(int count, float seconds) {
        std::vector<int> seen;
        for (int i = 0; i < count; ++i) {
            world.Step(1, seconds);
            seen.push_back(Page());
        }
        return seen;
    }

    Game world;
    Shared<Sprite> pages[4];
    Ref<SpriteRenderer> picture;
    Ref<ImageAnimate> book;
};

TEST_F(FlipBook, ShowsTheFirstPageTwiceAndStopsOnTheLast) {
    book->isLoop = false;
    EXPECT_THAT(Pages(6, 0.101f), ElementsAre(0, 1, 2, 2, 2, 2));
    book->Play();
    EXPECT_EQ(Page(), 0);
    EXPECT_THAT(Pages(4, 0.101f), ElementsAre(0, 1, 2, 2));
}

TEST_F(FlipBook, GoesRoundOnePageAFrameAtMost) { EXPECT_THAT(Pages(7, 0.5f), ElementsAre(0, 1, 2, 0, 1, 2, 0)); }

TEST_F(FlipBook, StandsStillForWhoWantsNoFlashes) {
    book->isFlashing = true;
    EXPECT_THAT(Pages(3, 0.101f), ElementsAre(0, 1, 2));
    SettingController::SetFlashLightEnable(0);
    EXPECT_THAT(Pages(3, 0.101f), ElementsAre(2, 2, 2));
}

TEST_F(FlipBook, PlaysListsByName) {
    world.Step();
    book->object().Send("Play", std::string("press"));  // as the animations of a stage do
    EXPECT_EQ(Page(), 3);
    book->Play("unknown");
    EXPECT_EQ(Page(), 0);
    book->Stop();
    EXPECT_EQ(Page(), 2);
    EXPECT_THAT(Pages(2, 1), ElementsAre(2, 2));

    book->UpdateSpriteList({});
    book->Stop();
    EXPECT_EQ(Page(), 2) << "an empty list changes nothing";
}

}  // namespace
