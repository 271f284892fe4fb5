#include "ui/Setting.h"

#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;

TEST(Setting, ShowsWhatIsStoredAndIsOnAtFirst) {
    Game game({{"scenes/A.xml", R"(<scene>
        <object name="Switch"><Setting settingName="Sound" on="On" off="Off"/>
            <object name="On"/><object name="Off"/></object></scene>)"}});
    for (const bool isOn : {true, false}) {
        game.Open("A");
        EXPECT_EQ(Scenes::FindObject("Switch/On") != nullptr, isOn);
        EXPECT_EQ(Scenes::FindObject("Switch/Off") != nullptr, !isOn);
        Preferences::SetInt("Sound", 0);
    }
}
