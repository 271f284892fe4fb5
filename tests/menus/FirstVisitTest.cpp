#include "engine/input/Input.h"
#include "tests/Game.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TEST(Visit, LeadsThroughAllScreensAndHome) {
    Game game({}, World::Assets::OfTheGame);
    Input::PlayScript(std::filesystem::path(__FILE__).replace_filename("first-visit.touches"));
    game.Open("Loading");
    std::vector<std::string> scenes{"Loading"};
    for (int frame = 0; frame < 28 * 60; ++frame) {
        game.Step();
        if (Scenes::ActiveName() != scenes.back()) scenes.push_back(Scenes::ActiveName());
    }
    EXPECT_THAT(scenes, ElementsAre("Loading", "Home", "Game", "ModeSelect4", "Home"));
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace
