// The shelf with the ball's own songs.
#include "engine/storage/Preferences.h"
#include "modes/ball/SongManager.h"
#include "tests/Game.h"

using namespace game;

namespace {

TEST(BallShelf, ShowsEverySongWithItsStars) {
    Game game(
        {{"Songs/A.xml", "<SongSkylane BPM='120'/>"},
         {"Songs/B.xml", "<SongSkylane/>"},
         {"Row.xml",
          R"(<object name="Row"><SongHolder songName="Name" stars="1, 2, 3" activeStars="#FF0000" inactiveStars="#000000"/>
                    <object name="Name" size="9 9"><Text/></object>
                    <object name="1" size="9 9"><Image/></object><object name="2" size="9 9"><Image/></object><object name="3" size="9 9"><Image/></object>
                </object>)"},
         {"scenes/S.xml",
          R"(<scene><object name="Shelf"><SongManager songHolderPrefab="Row" contentHolder="."/></object></scene>)"}});
    Preferences::SetInt("AStars", 2);
    Preferences::SetInt("BStars", 5);
    game.Open("S");
    const auto rows = Scenes::Find<SongManager>()->object().GetAllInChildren<SongHolder>();
    ASSERT_EQ(rows.size(), 2);
    const auto lit = [](const SongHolder& row) {
        return std::ranges::count(row.stars, Color{1, 0, 0, 1}, [](const auto& star) { return star->color; });
    };
    EXPECT_EQ(rows[0]->songName->text, "A");
    EXPECT_EQ(lit(*rows[0]), 2);
    EXPECT_EQ(lit(*rows[1]), 3);
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

}  // namespace
