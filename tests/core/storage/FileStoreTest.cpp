#include "core/storage/FileStore.h"

#include "engine/storage/Files.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;
using testing::SizeIs;

TEST(FileStore, ASaveThatFailsSaysSoAndKeepsTheOldFile) {
    Game game;
    FileStore files;
    const std::string path = Files::Path(Files::DownloadFolder(), "Cached/SongData/songs");
    EXPECT_EQ(files.Save(path, "old đỏ"), path);
    EXPECT_THAT(game.problems, IsEmpty());

    std::filesystem::create_directory(path + ".new");  // in the way of what is written beside
    EXPECT_EQ(files.Save(path, "new"), "");
    EXPECT_THAT(game.problems, SizeIs(1));
    EXPECT_EQ(files.Load(path), "old đỏ");

    EXPECT_EQ(files.Save("", "text"), "");
    EXPECT_THAT(game.problems, SizeIs(2));
}
