#include "ui/CanvasHelper.h"

#include "tests/Game.h"
#include "ui/CanvasScaleMatchModifier.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr const char* scene = R"(
    <scene>
        <object name="Plain"><Canvas/><CanvasHelper/></object>
        <object name="Menu"><Canvas/><CanvasHelper/><CanvasScaleMatchModifier/>
            <object name="SafeArea" stretch="1 1"/></object>
    </scene>)";

class Canvases : public testing::Test {
protected:
    void Open() {
        game.Open("A");
        game.Step();
        menu = Scenes::FindObject("Menu");
        CanvasHelper::onOrientationChange.Add(*menu, [this] { heard.push_back("turned"); });
        CanvasHelper::onResolutionChange.Add(*menu, [this] { heard.push_back("resized"); });
    }
    Layout& SafeArea() const { return *menu->Find("SafeArea")->layout; }
    float Match() const { return menu->Get<Canvas>()->match; }

    Game game{{{"scenes/A.xml", scene}}};
    Ref<Object> menu;
    std::vector<std::string> heard;
};

}  // namespace

TEST_F(Canvases, OfAPhoneAvoidItsNotch) {
    Screen::SimulateDevice(0, 64, 0, 128);  // of 720 x 1280
    Open();
    EXPECT_EQ(SafeArea().anchorMin, Vector2(0, 0.05f));
    EXPECT_EQ(SafeArea().anchorMax, Vector2(1, 0.9f));
    EXPECT_EQ(CanvasHelper::GetCanvasSize(), Vector2(720, 1280));
    EXPECT_EQ(CanvasHelper::GetSafeAreaSize(), Vector2(720, 1088));
    EXPECT_EQ(Match(), 0);

    Scenes::FindObject("Plain")->SetActive(false);  // the canvas that watched the screen until now
    Screen::SimulateDevice(128, 72, 0, 0);
    Screen::SetOrientation(Orientation::LandscapeLeft);
    EXPECT_FALSE(CanvasHelper::isLandscape);
    game.Step(2);
    EXPECT_TRUE(CanvasHelper::isLandscape);
    EXPECT_THAT(heard, ElementsAre("turned"));
    EXPECT_EQ(SafeArea().anchorMin, Vector2(0.1f, 0.1f));
    EXPECT_EQ(SafeArea().anchorMax, Vector2(1, 1));
    EXPECT_EQ(Match(), 0) << "a phone decides once";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Canvases, OfAWindowFollowItsShape) {
    Open();
    EXPECT_EQ(Match(), 0);  // 720 x 1280 has exactly the shape of the design
    Screen::SetOrientation(Orientation::LandscapeLeft);
    game.Step(2);
    EXPECT_THAT(heard, ElementsAre("resized"));
    EXPECT_TRUE(CanvasHelper::isLandscape);
    EXPECT_EQ(Match(), 1);
    EXPECT_EQ(SafeArea().anchorMax, Vector2(1, 1));
}
