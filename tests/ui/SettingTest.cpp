/*
 * Flips a saved switch and opens its scene again, to see that the choice outlives the objects that
 * showed it.
 */
#include "ui/Setting.h"

#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;

TEST(Setting, IsOnAtFirstAndRemembersItsChange) {
    Game game({{"scenes/A.xml", R"(<scene>
        <object name="Switch"><Setting settingName="Sound" on="On" off="Off"/>
            <object name="On"/><object name="Off"/></object></scene>)"}});
    // Inactive objects are not found, so this asks for one of the two to be there and the other
    // not.
    const auto isShown = [](bool on) {
        return (Scenes::FindObject("Switch/On") != nullptr) == on &&
               (Scenes::FindObject("Switch/Off") != nullptr) != on;
    };
    game.Open("A");
    EXPECT_TRUE(isShown(true));
    Scenes::Find<Setting>()->ChangeSetting();
    EXPECT_TRUE(isShown(false));
    // The default of 1 makes a stored 0 differ from a missing entry.
    EXPECT_EQ(Preferences::GetInt("Sound", 1), 0);
    game.Open("A");
    EXPECT_TRUE(isShown(false));
}
