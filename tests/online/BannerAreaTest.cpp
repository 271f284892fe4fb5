/*
 * Opens a small canvas scene and checks how an ad banner takes room at its bottom edge and when it
 * gives that room back. The scene holds a banner area and one full-size panel, and the ads manager
 * is a separate object made beside them. Each test starts the ads with Init, steps the game so
 * that the banner can arrive, and then reads the layout or the banner's relative height. Settings
 * that decide whether a banner comes have to be in place before it is asked for.
 */
#include "online/BannerArea.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/window/Screen.h"
#include "online/AdsManager.h"
#include "tests/Game.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class BannerAreaTest : public testing::Test {
protected:
    // This body runs after the members below are built, so the setting reaches a game that already
    // exists, but still comes before a test calls Init.
    BannerAreaTest() { ServiceSettings::Set("advert.Banner", "true"); }

    // Steps one frame first, so that a show or hide call made just before has reached the layout
    // when the height is read.
    bool IsShown() {
        game.Step();
        return BannerArea::heightDevideWidth() > 0;
    }

    Game game{{{"ui/TestBanner.xml", Files::ReadText("assets/ui/TestBanner.xml")}, {"scenes/Game.xml", R"(
        <scene>
            <object name="Canvas">
                <Canvas referenceSize="360 640"/>
                <object name="Area" anchorMin="0 0" anchorMax="1 0" pivot="0.5 0" position="0 4">
                    <BannerArea listReposition="Panel"/>
                </object>
                <object name="Panel" stretch="1 1"/>
            </object>
        </scene>)"}}};
    AdsManager& ads = Object::Create("AdsManager").Add<AdsManager>();
};

TEST_F(BannerAreaTest, PanelsEndAboveTheBanner) {
    game.Open("Game");
    const Object& area = BannerArea::ins->object();
    const Object& panel = *Scenes::FindObject("Canvas/Panel");
    // Canvas positions count from its centre, and half of the 640 units is 320, so adding 320
    // gives the height above the canvas's bottom edge.
    const auto lowerEdge = [&] { return panel.LocalPosition().y + panel.LocalRect().y + 320; };
    game.Step();
    EXPECT_EQ(lowerEdge(), 10);
    EXPECT_EQ(area.Parent()->Children().back().get(), &area) << "it is drawn over the panels";

    ads.Init(true);
    game.Step(5);
    // The 56 units of the banner come on top of the 10 that stay free without one, which makes 66.
    EXPECT_FLOAT_EQ(lowerEdge(), 66) << "112 of 720 pixels are 56 of 360 units";
    EXPECT_FLOAT_EQ(panel.Size().y, 640 - 66);
    // The area itself starts 4 units up, so it has to be 62 high for its top to meet the panel's
    // lower edge at 66.
    EXPECT_FLOAT_EQ(area.Size().y, 66 - 4);

    Screen::SetOrientation(Orientation::LandscapeLeft);
    game.Step(2);
    EXPECT_FLOAT_EQ(panel.Size().y, 640 - 66) << "now 63 of 720 pixels are 56 of 640 units";
    Screen::SetOrientation(Orientation::Portrait);
    game.Step(2);

    ads.hideBannerView(true);
    game.Step();
    EXPECT_EQ(lowerEdge(), 10);
    EXPECT_EQ(panel.Size().y, 630);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(BannerAreaTest, NewPlayersPlayWithoutBanner) {
    // A banner on screen stays in play if either BANNER_IN_GAME is 1 or 20 songs were played, but
    // a new one comes in play only with both. The rows take 19 and 20 songs to stand on each side
    // of that limit.
    const struct {
        int inGame, songsPlayed;
        bool staysInPlay, comesInPlay;
    } cases[] = {{0, 19, false, false}, {0, 20, true, false}, {1, 19, true, false}, {1, 20, true, true}};
    Object::Create("LevelController").Add<LevelController>();
    game.Open("Game");
    ads.Init(true);
    game.Step(5);
    for (const auto& c : cases) {
        GameConstants::BANNER_IN_GAME = c.inGame;
        Preferences::SetInt("number_time_play_song", c.songsPlayed);
        // Shows the banner whatever the row says, so each row starts from the same state.
        ads.showBannerView(false);
        EXPECT_TRUE(IsShown());
        ads.hideBannerView(false);
        EXPECT_EQ(IsShown(), c.staysInPlay) << c.inGame << " " << c.songsPlayed;
        ads.hideBannerView(true);
        EXPECT_FALSE(IsShown());
        ads.showBannerView(true);
        EXPECT_EQ(IsShown(), c.comesInPlay) << c.inGame << " " << c.songsPlayed;
    }
    // The last row left the banner visible with values that let it stay, so only the changed mode
    // can make it go now.
    LevelController::ins->gameMode = GameMode::FreePlayLandscape;
    ads.hideBannerView(false);
    EXPECT_FALSE(IsShown()) << "there is no room for it";
}

TEST_F(BannerAreaTest, ABannerThatDidNotComeIsAskedForAgain) {
    ServiceSettings::Set("advert.Banner", "false");
    ads.Init(true);
    game.Step(5);
    EXPECT_FALSE(ads.bannerView);

    ServiceSettings::Set("advert.Banner", "true");
    // Init left no banner behind, so this call has to start a new request; the hide right after it
    // comes before that request is through.
    ads.showBannerView(false);
    ads.hideBannerView(true);
    game.Step(5);
    EXPECT_FALSE(IsShown()) << "hidden while it was loading";
    // IsShown steps a single frame, which is enough because the banner has been loaded by now and
    // only waits to be shown.
    ads.showBannerView(false);
    EXPECT_TRUE(IsShown());
}

}  // namespace
