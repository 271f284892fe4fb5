#include "common/enabling/ObjectEnableController.h"

#include "content/LevelController.h"
#include "core/remote/RemoteConfig.h"
#include "engine/storage/Files.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const World::Files menu = {{"scenes/Menu.xml", R"(
    <scene>
        <object name="always"><ObjectEnableController/></object>
        <object name="off by default"><ObjectEnableController name="FOOD_MODE" DEFAULT="0"/></object>
        <object name="off by constant">
            <ObjectEnableController name="FOOD_MODE" defaultVariableName="CUSTOM_DISABLED"/>
        </object>
        <object name="two or three">
            <GroupObjectEnableController name="CHALLENGE_MODE" objectEnableConfigValues="2, 3"/>
        </object>
        <object name="not in free play">
            <ObjectEnableController othersObjectEnableCondition="mode"/>
            <object name="mode"><ObjectEnableByGameModeCondition gameModes="FreePlay" notInMode="true"/></object>
        </object>
        <object name="in the story">
            <ObjectEnableManager objectEnables="mode"/>
            <object name="mode"><ObjectEnableByGameModeCondition gameModes="StoryMode, Challenge"/></object>
        </object>
        <object name="whenever"><ObjectEnableManager/></object>
    </scene>)"}};

std::vector<std::string> Shown() {
    std::vector<std::string> names;
    for (const auto& each : Scenes::Roots()[1]->Children()) {
        if (each->IsActive()) names.push_back(each->name);
    }
    return names;
}

TEST(ObjectEnableController, ShowsWhatTheRemoteValuesAllow) {
    Game game(menu);
    game.Open("Menu");
    game.Step();
    EXPECT_THAT(Shown(), ElementsAre("always", "not in free play", "whenever")) << "opened alone, there is no mode";

    Object::Create("RemoteConfig").Add<RemoteConfig>();
    Object::Create("LevelController").Add<LevelController>().gameMode = GameMode::StoryMode;
    game.Open("Menu");
    game.Step();
    EXPECT_THAT(Shown(), ElementsAre("always", "not in free play", "in the story", "whenever"));

    const std::string values = Files::Path(Files::DataFolder(), "remote.json");
    Files::Write(values, R"({"ODEFAULT": "maybe", "FOOD_MODE": 1, "OCHALLEGE": 3})");
    LevelController::ins->gameMode = GameMode::FreePlay;
    game.Step();
    EXPECT_THAT(Shown(),
                ElementsAre("always", "off by default", "off by constant", "two or three", "in the story", "whenever"))
        << "hidden objects come back, too";

    Files::Write(values, R"({"ODEFAULT": -1, "FOOD_MODE": 0, "OCHALLEGE": 1})");
    game.Open("Menu");
    game.Step();
    EXPECT_THAT(Shown(), ElementsAre("whenever"));
    RemoteConfig::ins->onRemoteConfigLoad.Raise();
    EXPECT_THAT(game.problems, IsEmpty()) << "nothing is left of the first scene";
}

}  // namespace
