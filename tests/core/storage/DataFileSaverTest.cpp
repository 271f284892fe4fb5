#include "core/storage/DataFileSaver.h"

#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"
#include "tests/Game.h"

using namespace game;

namespace {

struct Beats {
    std::vector<float> times;
};
DESCRIBE(Beats, FIELDS(times))

}  // namespace

TEST(DataFileSaver, WritesOnlyIntoItsFolder) {
    Game game;
    DataFileSaver::SaveToFile(Beats{{0.5f, 1, 1.5f}}, "neon");
    DataFileSaver::SaveToFile(Beats{{0.5f}}, "neon");
    EXPECT_EQ(Files::ReadText(Files::DownloadFolder() + "/neon.dat"), R"({"times":[0.5]})");
    DataFileSaver::SaveToFile(Beats{});
    EXPECT_TRUE(Files::Exists(Files::DownloadFolder() + "/gamedata.dat"));
    for (const char* name : {"../neon", "songs/neon", "", "/tmp/neon"}) {
        EXPECT_THROW(DataFileSaver::SaveToFile(Beats{}, name), std::invalid_argument) << name;
    }
}
