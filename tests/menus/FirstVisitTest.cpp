#include "engine/input/Input.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The scenes that the touches of the file beside this one lead through.
std::vector<std::string> Visit(Game& game) {
    Input::PlayScript(std::filesystem::path(__FILE__).replace_filename("first-visit.touches"));
    game.Open("Loading");
    std::vector<std::string> scenes{"Loading"};
    for (int frame = 0; frame < 9 * 60; ++frame) {
        game.Step();
        if (Scenes::ActiveName() != scenes.back()) scenes.push_back(Scenes::ActiveName());
    }
    EXPECT_THAT(game.problems, IsEmpty());
    return scenes;
}

TEST(Visit, LeadsStraightIntoASongAtFirst) {
    Game game({}, World::Assets::OfTheGame);
    EXPECT_THAT(Visit(game), ElementsAre("Loading", "Home", "Game"));
}

TEST(Visit, LeadsToTheModesAndBackLater) {
    Game game({}, World::Assets::OfTheGame);
    Preferences::SetInt("number_time_play_game", 1);
    EXPECT_THAT(Visit(game), ElementsAre("Loading", "Home", "ModeSelect4", "Home"));
}

}  // namespace
