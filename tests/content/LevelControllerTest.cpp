#include "content/LevelController.h"

#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(LevelController, StartsTheSongOfAnId) {
    Game game;
    LevelController& level = Object::Create("Level").Add<LevelController>();
    level.allSongs = {std::make_shared<Song>("first"), std::make_shared<Song>("second")};
    level.currentScore = 100;
    level.StartGame(GameMode::StoryMode, "second(Clone)(Clone)", false);
    EXPECT_EQ(level.currentSongId, 1);
    EXPECT_EQ(level.currentScore, 0);
    level.StartGame(GameMode::StoryMode, "third", false);
    EXPECT_EQ(level.currentSongId, 0);
    EXPECT_THAT(game.problems, ElementsAre(HasSubstr("Can not find level id third")));
}
