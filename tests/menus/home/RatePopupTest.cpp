#include "menus/home/RatePopup.h"

#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;
using testing::HasSubstr;

namespace {

struct Rating : testing::Test {
    Game game{{{"scenes/Menu.xml", R"(<scene><object name="Queue"><PopupQueue/></object>
                                      <object template="menus/notices/RatePopup"/></scene>)"}},
              World::Assets::OfTheGameButScenes};

    Rating() { SetStore("https://store.example.org/duelody"); }
    static void SetStore(const std::string& address) {
        ServiceSettings::Set("link.store", address);
        GameConstants::Reset();
    }
    RatePopup& Enter(int run) {
        PlayerSaveData::SetNumberTimePlayGame(run);
        game.Open("Menu");
        game.Step(5);
        return *Scenes::Find<RatePopup>();
    }
    static int TimesShown(RatePopup& popup, int asked) {
        int shown = 0;
        for (int i = 0; i < asked; ++i) {
            popup.RandomShow();
            shown += popup.isShow() ? 1 : 0;
            if (popup.isShow()) popup.btnNo->Click();
        }
        return shown;
    }
};

TEST_F(Rating, IsAskedForNowAndThenUntilItIsGiven) {
    RatePopup& popup = Enter(1);
    EXPECT_FALSE(popup.isShow());
    EXPECT_NEAR(TimesShown(popup, 3000), 1000, 150);

    while (!popup.isShow()) popup.RandomShow();
    popup.btnYes->Click();
    game.Step(20);
    EXPECT_TRUE(popup.isShow()) << "with the next question";
    popup.btnNo->Click();
    EXPECT_FALSE(popup.isShow());
    EXPECT_EQ(Preferences::GetInt("Rated"), 0);

    while (!popup.isShow()) popup.RandomShow();
    popup.btnYes->Click();
    game.Step(20);
    popup.btnYes->Click();
    EXPECT_EQ(Preferences::GetInt("Rated"), 1);
    EXPECT_THAT(Log::Recent(), HasSubstr("Opening https://store.example.org/duelody"));
    EXPECT_EQ(TimesShown(popup, 100), 0);
}

TEST_F(Rating, OnlyTheFirstQuestionIsAnsweredByADoubleTap) {
    RatePopup& popup = Enter(1);
    while (!popup.isShow()) popup.RandomShow();
    game.Step(60);
    const Vector2 yes(popup.btnYes->object().WorldPosition());
    for (int tap = 0; tap < 2; ++tap) {
        Input::FeedTouch(0, TouchPhase::Began, yes);
        game.Step();
        Input::FeedTouch(0, TouchPhase::Ended, yes);
        game.Step(15);
    }
    EXPECT_TRUE(popup.isShow());
    EXPECT_EQ(Preferences::GetInt("Rated"), 0);
}

TEST_F(Rating, IsAskedForOnceARunAtMost) {
    Enter(1);
    int runs = 0;
    for (int run = 2; run < 62; ++run) {
        PlayerSaveData::isRatingAskedFor = false;
        RatePopup& popup = Enter(run);
        if (!popup.isShow()) continue;
        ++runs;
        popup.btnNo->Click();
        for (int visit = 0; visit < 5; ++visit) EXPECT_FALSE(Enter(run).isShow());
    }
    EXPECT_GT(runs, 5);
    EXPECT_LT(runs, 40);
}

TEST_F(Rating, IsNotAskedForWithoutAStore) {
    SetStore("");
    for (int run = 2; run < 32; ++run) {
        PlayerSaveData::isRatingAskedFor = false;
        ASSERT_FALSE(Enter(run).isShow());
    }
}

}  // namespace
