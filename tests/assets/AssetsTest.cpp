// Reads everything in assets/ as the game does, so that a wrong name is found here and not by a player.
#include "engine/storage/AssetStore.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::IsEmpty;

namespace fs = std::filesystem;

namespace {

const fs::path assets = fs::path(__FILE__).parent_path().parent_path().parent_path() / "assets";

struct Files {
    std::vector<std::string> scenes, others;

    Files() {
        for (const auto& entry : fs::recursive_directory_iterator(assets)) {
            const fs::path path = entry.path().lexically_relative(assets);
            if (path.parent_path() == "scenes") {
                scenes.push_back(path.stem());
            } else if (!AssetStore::KindsOf(path.extension()).empty()) {
                others.push_back(path);
            }
        }
    }
};

class Scene : public testing::TestWithParam<std::string> {};
INSTANTIATE_TEST_SUITE_P(Every, Scene, testing::ValuesIn(Files().scenes));

TEST_P(Scene, RunsWithoutComplaint) {
    World world({}, World::Assets::OfTheGame);
    world.Open(GetParam());
    world.Step(60);
    EXPECT_THAT(world.problems, IsEmpty());
}

class File : public testing::TestWithParam<std::string> {};
INSTANTIATE_TEST_SUITE_P(Every, File, testing::ValuesIn(Files().others));

// An .svg file can be a picture or a character with movable parts: it must load as one of them.
TEST_P(File, LoadsAsOneOfTheKindsOfItsEnding) {
    World world({}, World::Assets::OfTheGame);
    const fs::path path = GetParam();
    std::vector<std::string> problems;
    for (const std::type_index kind : AssetStore::KindsOf(path.extension())) {
        const auto asset = Resources::Load(fs::path(path).replace_extension().string(), kind);
        if (asset && world.problems.empty()) return;
        problems.insert(problems.end(), world.problems.begin(), world.problems.end());
        world.problems.clear();
    }
    FAIL() << GetParam() << " can't be used as an asset of any kind\n" << testing::PrintToString(problems);
}

// Phones and some desktops take "Songs" and "songs" for the same folder.
TEST(Files, DifferInMoreThanCapitals) {
    std::map<std::string, std::string> seen;
    for (const auto& entry : fs::recursive_directory_iterator(assets)) {
        const std::string path = entry.path().lexically_relative(assets);
        std::string small = path;
        std::ranges::transform(small, small.begin(), [](unsigned char letter) { return std::tolower(letter); });
        const auto [twin, isNew] = seen.try_emplace(small, path);
        EXPECT_TRUE(isNew) << path << " and " << twin->second << " are one on a disk where capitals don't count";
    }
}

}  // namespace
