#include "debug/FpsCounter.h"

#include "core/settings/SettingController.h"
#include "engine/time/Time.h"
#include "tests/Game.h"

using namespace game;

TEST(FpsCounter, ShowsTheLengthOfASingleFrameOnceASecondEvenInAPause) {
    Game game({{"scenes/Play.xml", R"(<scene><object name="Frames"><FpsCounter _fpsText="Text"/>
        <object name="Text"><Text/></object></object></scene>)"}});
    SettingController::SetShowFPS(0);
    game.Open("Play");
    game.Step();
    Time::SetScale(0);
    const Text& line = *FpsCounter::ins->_fpsText;
    EXPECT_FALSE(line.object().IsActive()) << "the player has switched it off";
    FpsCounter::ins->ShowFPS(true);
    EXPECT_TRUE(line.object().IsActive());

    game.Step(1, 1.01f);
    game.Step(1, 0.02f);
    EXPECT_EQ(line.text, "v4.4.0 FPS: 0");
    game.Step(49, 0.02f);
    EXPECT_EQ(line.text, "v4.4.0 FPS: 0");
    game.Step(2, 0.02f);
    EXPECT_EQ(line.text, "v4.4.0 FPS: 50");
}
