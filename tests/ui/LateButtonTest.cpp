/*
 * Shows a hidden button, touches it too soon and then again later, to pin down that a touch which
 * begins just after it appears is no click, while a fresh tap is one.
 */
#include "ui/LateButton.h"

#include "engine/input/Input.h"
#include "tests/Game.h"

using namespace game;

namespace {

TEST(LateButton, LeavesPressesAloneThatWereMeantForSomethingElse) {
    Game game({{"scenes/Menu.xml", R"(<scene><object name="Screen"><Canvas/>
        <object name="Banner" stretch="1 1" active="false"><LateButton/></object></object></scene>)"}});
    game.Open("Menu");
    Object& banner = *Scenes::FindObject("Screen")->Find("Banner");
    int clicks = 0;
    banner.Get<LateButton>()->onClick.Add(*banner.Get<LateButton>(), [&] { ++clicks; });
    const auto touch = [&](TouchPhase phase) {
        Input::FeedTouch(0, phase, {300, 300});
        game.Step();
    };
    // The second round proves that hiding the button arms the delay anew: a delay counted from the
    // first appearance alone would have run out by then and let the early touch click.
    for (int round = 0; round < 2; ++round) {
        clicks = 0;
        banner.SetActive(true);
        game.Step(6);
        touch(TouchPhase::Began);
        touch(TouchPhase::Moved);
        game.Step(60);
        touch(TouchPhase::Ended);
        EXPECT_EQ(clicks, 0) << "it came down too early, however long it stays";
        touch(TouchPhase::Began);
        touch(TouchPhase::Ended);
        EXPECT_EQ(clicks, 1);
        banner.SetActive(false);
        game.Step(60);
    }
}

}  // namespace
