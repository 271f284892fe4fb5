#include "engine/input/Input.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(FirstScenes, LeadToTheStageAndBack) {
    World world({}, World::Assets::OfTheGame);
    Input::PlayScript(std::filesystem::path(__FILE__).replace_filename("first-scenes.touches"));
    world.Open("Title");
    std::vector<std::string> scenes{"Title"};
    for (int frame = 0; frame < 8 * 60; ++frame) {
        world.Step();
        if (Scenes::ActiveName() != scenes.back()) scenes.push_back(Scenes::ActiveName());
    }
    EXPECT_THAT(scenes, ElementsAre("Title", "Duet", "Title"));
    EXPECT_THAT(world.problems, IsEmpty());
}
