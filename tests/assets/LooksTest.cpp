// All looks of notes, splashes, health bars and words, in a play: what their movements name is looked for only there.
#include <filesystem>
#include <map>

#include "engine/draw/Picture.h"
#include "engine/storage/Preferences.h"
#include "tests/WholePlay.h"

using namespace game;

namespace fs = std::filesystem;

namespace {

using Outfit = std::map<std::string, std::string>;  // the id of a look, by its kind

// As few as show each look once.
std::vector<Outfit> Outfits() {
    const fs::path assets = fs::path(__FILE__).parent_path().parent_path().parent_path() / "assets";
    std::vector<Outfit> outfits;
    for (const auto& [kind, folder] : Outfit{{"NOTE-", "notes"},
                                             {"toucheffect-", "toucheffects/prefabs"},
                                             {"healthbar-", "healthbars/prefabs"},
                                             {"combotext-", "combotexts/prefabs"}}) {
        std::size_t count = 0;
        for (const auto& file : fs::directory_iterator(assets / folder)) {
            if (file.path().extension() != ".xml") continue;
            if (count == outfits.size()) outfits.emplace_back();
            outfits[count++][kind] = file.path().stem();
        }
    }
    return outfits;
}

class Looks : public WholePlay, public testing::WithParamInterface<Outfit> {};
INSTANTIATE_TEST_SUITE_P(Every, Looks, testing::ValuesIn(Outfits()));

TEST_P(Looks, CanBePlayedWith) {
    for (const auto& [kind, id] : GetParam()) Preferences::SetText(kind + "InUseCharacter", id);
    Start(GameMode::FreePlay, DifficultMode::normal, "cold-wash");
    StepUntil([&] { return play->perfectCount == 8; });
    Picture::Draw();
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

}  // namespace
