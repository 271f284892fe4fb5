#include <filesystem>

#include "debug/CustomObjectCollectionManagerTool.h"
#include "engine/draw/Pixels.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"

using namespace game;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace fs = std::filesystem;

namespace {

constexpr const char* page = R"(<scene><object name="Canvas"><Canvas referenceSize="720 1280"/>
    <object name="Tool"><CustomObjectCollectionManagerTool listHealthBars="bars" hudContainer="Hud"/></object>
    <object name="Hud" size="720 1280"><Image color="#00FF00"/></object>
</object></scene>)";

TEST(HealthBarAvatars, ShowEveryBarThatLoadsAndNothingOfTheTool) {
    Game game({{"scenes/Tool.xml", page},
               {"bars.xml", R"(<CustomObjectCollection collection="broken, outside, red"/>)"},
               {"broken.xml", R"(<CustomObjectResource id="broken" prefabFolder="nowhere"/>)"},
               {"outside.xml", R"(<CustomObjectResource id="../outside" prefabFolder="healthbars/prefabs"/>)"},
               {"red.xml", R"(<CustomObjectResource id="red" prefabFolder="healthbars/prefabs"/>)"},
               {"healthbars/prefabs/red.xml", R"(<object name="red" size="100 40" position="500 500" scale="3 3">
                    <Image color="#FF0000"/><ShowAnimation/><HealthBar/></object>)"}});
    game.Open("Tool");
    auto& tool = *Scenes::Find<CustomObjectCollectionManagerTool>();
    tool.MakeListHealthBarAvatar();
    EXPECT_THAT(game.problems, ElementsAre(HasSubstr("application.development")));  // players make none

    ServiceSettings::Set("application.development", "true");
    tool.MakeListHealthBarAvatar();
    game.Step(60 * 4);
    EXPECT_TRUE(tool.hudContainer->IsActive());
    EXPECT_TRUE(tool.object().Children().empty());
    EXPECT_THAT(game.problems, Contains(HasSubstr("\"../outside\" can't be the name of a file")));

    const fs::path avatars = fs::path(Resources::Folder()) / "healthbars/avatars";
    EXPECT_EQ(std::distance(fs::directory_iterator(avatars), {}), 1);
    const Pixels picture = Pixels::FromFile(avatars / "red.png");
    EXPECT_EQ(picture.width, 900);
    EXPECT_EQ(picture.height, 340);
    const auto isRed = [&](int x, int y) { return picture.At(x, y).r == 1 && picture.At(x, y).g == 0; };
    EXPECT_TRUE(isRed(450, 170) && isRed(402, 152) && isRed(497, 187));  // 100 x 40, in the middle
    EXPECT_FALSE(isRed(395, 170) || isRed(450, 145));
    EXPECT_EQ(picture.At(200, 170).g, 0);  // the green of the tool is hidden
}

}  // namespace
