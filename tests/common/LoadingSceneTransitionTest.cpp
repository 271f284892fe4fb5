#include "common/LoadingSceneTransition.h"

#include "engine/draw/Pixels.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"

using namespace game;
using testing::HasSubstr;

namespace {

const std::string star = R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"/>)";

std::string Picture() {
    const auto png = Pixels{1, 1, {255, 0, 0, 255}}.EncodePng();
    return {reinterpret_cast<const char*>(png.data()), png.size()};
}

// A first scene that loads the given packs and pictures.
std::string Scene(const std::string& packs, const std::string& pictures) {
    return R"(<scene>
        <object name="Canvas"><Canvas/>
            <object name="Header"><Text/></object>
            <object name="Bar"><Slider/><Text/><ProgressBar slider="." percentLabel="."/></object>
        </object>
        <object name="GameAssetManager">
            <GameAssetManager installtimeAssetPackNameList=")" +
           packs + R"(" discreteAssetNameList=")" + pictures + R"("/>
        </object>
        <object name="Transition">
            <LoadingSceneTransition sceneToLoad="Home" headerText="Canvas/Header" progressBar="Canvas/Bar"
                                    gameAssetManager="GameAssetManager"/>
        </object>
    </scene>)";
}

TEST(LoadingSceneTransition, LeadsOnWithAllThatCouldBeLoaded) {
    const struct {
        std::string packs, pictures;
        std::vector<std::string> sprites, problems;
    } cases[] = {
        {"", "", {}, {}},
        {"menus", "", {"modes/duel", "star"}, {}},
        {"", "news.png", {"news.png"}, {}},
        {"deep/more", "news.png", {"news.png", "song"}, {}},
        {"menus, deep/more, menus",
         "news.png, news.png",
         {"modes/duel", "news.png", "song", "star"},
         {"menus", "news.png"}},
        {"menus", "none.png, text.png, news.png", {"modes/duel", "news.png", "star"}, {"none.png", "text.png"}},
    };
    for (const auto& [packs, pictures, sprites, problems] : cases) {
        SCOPED_TRACE(packs + " and " + pictures);
        Game game({{"scenes/Loading.xml", Scene(packs, pictures)},
                   {"scenes/Home.xml", "<scene/>"},
                   {"streaming/menus/star.svg", star},
                   {"streaming/menus/modes/duel.svg", star},
                   {"more/song.svg", star},
                   {"streaming/text.png", "text"},
                   {"streaming/news.png", Picture()}});
        Bundle::Pack(Resources::Folder() + "/more", Resources::Folder() + "/streaming/deep/more");
        game.Open("Loading");
        ASSERT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "Home"; }));

        std::vector<std::string> loaded;
        for (const auto& [name, sprite] : Scenes::Find<GameAssetManager>()->SpriteAssets()) {
            EXPECT_TRUE(sprite) << name;
            loaded.push_back(name);
        }
        EXPECT_EQ(loaded, sprites);
        ASSERT_EQ(game.problems.size(), problems.size());
        for (std::size_t i = 0; i < problems.size(); ++i) EXPECT_THAT(game.problems[i], HasSubstr(problems[i]));
    }
}

TEST(LoadingSceneTransition, StaysAndSaysSoWhenABundleIsBroken) {
    for (const char* broken : {"none", "text.png"}) {
        Game game({{"scenes/Loading.xml", Scene(std::string("menus, ") + broken, "")},
                   {"scenes/Home.xml", "<scene/>"},
                   {"streaming/menus/star.svg", star},
                   {"streaming/text.png", "text"}});
        game.Open("Loading");
        game.Step();
        auto& transition = *Scenes::Find<LoadingSceneTransition>();
        EXPECT_EQ(transition.headerText->text, "Loading AssetBundles");
        EXPECT_EQ(transition.progressBar->slider->value, 0.5f);
        game.Step(60);
        EXPECT_EQ(transition.headerText->text, "Error loading assets");
        EXPECT_EQ(transition.progressBar->slider->value, 0);
        EXPECT_EQ(Scenes::ActiveName(), "Loading");
    }
}

}  // namespace
