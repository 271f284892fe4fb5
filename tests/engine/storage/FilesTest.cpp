#include "engine/storage/Files.h"

#include <sys/resource.h>

#include <csignal>

#include "tests/engine/World.h"

using namespace engine;

namespace fs = std::filesystem;

namespace {

TEST(Files, ANameFromOutsideStaysInItsFolder) {
    const std::pair<std::string, std::string> cases[] = {
        {"song.json", "/data/song.json"},
        {"/song.json", "/data/song.json"},
        {"//bundles/a..b/%2e%2e", "/data/bundles/a..b/%2e%2e"},
        {"../secret", ""},
        {"bundles/../../secret", ""},
        {"bundles/..", ""},
        {std::string("a\0b", 3), ""},
    };
    for (const auto& [name, path] : cases) EXPECT_EQ(Files::Path("/data", name), path) << name;
    EXPECT_FALSE(Files::Exists(""));
    EXPECT_ANY_THROW(Files::Write("", "text"));
}

TEST(Files, APlainNameLeadsToNoOtherFolder) {
    for (const char* name : {"ugh", "ugh.json", "..ugh", "đỏ"}) EXPECT_TRUE(Files::IsPlainName(name)) << name;
    for (const std::string& name : std::vector<std::string>{"", ".", "..", "a/b", "/a", "a\\b", {"a\0b", 3}}) {
        EXPECT_FALSE(Files::IsPlainName(name)) << name;
    }
}

TEST(Files, ReadWhatWasWritten) {
    const World world;
    const std::string path = Files::Path(Files::DataFolder(), "Cached/SongData/đỏ");
    EXPECT_ANY_THROW(Files::ReadText(path));
    for (const std::string text : {"first đỏ", "", "second\r\n"}) {
        Files::Write(path, text);
        EXPECT_EQ(Files::ReadText(path), text);
        EXPECT_EQ(Files::ReadBytes(path).size(), text.size());
    }
    const std::string folder = fs::path(path).parent_path();
    EXPECT_FALSE(Files::Exists(folder));
    EXPECT_ANY_THROW(Files::ReadBytes(folder));
    EXPECT_ANY_THROW(Files::Write(folder, "a folder is in the way"));
    Files::Delete(path);
    Files::Delete(path);
    EXPECT_TRUE(fs::is_empty(folder)) << "nothing is left beside it";
}

TEST(Files, AFullDiskKeepsTheOldContent) {
    const World world;
    const std::string path = Files::Path(Files::DataFolder(), "song");
    Files::Write(path, "old");
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    const rlimit small{10000, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    EXPECT_ANY_THROW(Files::Write(path, std::string(20000, 'x')));
    setrlimit(RLIMIT_FSIZE, &usual);
    EXPECT_EQ(Files::ReadText(path), "old");
    EXPECT_FALSE(Files::Exists(path + ".new"));
}

TEST(Files, OfOthersSurviveAStart) {
    World world;
    const std::string folder = Files::TemporaryFolder();
    for (const char* name : {"/holidays/beach.jpg", "/letter", "/bundle-4fGh1x/maps/tram.xml"}) {
        Files::Write(folder + name, "text");
    }
    world.Restart();
    EXPECT_TRUE(Files::Exists(folder + "/holidays/beach.jpg"));
    EXPECT_TRUE(Files::Exists(folder + "/letter"));
    EXPECT_FALSE(fs::exists(folder + "/bundle-4fGh1x")) << "what a killed game has unpacked";
}

TEST(Files, AByteOrderMarkSelectsTheEncoding) {
    using namespace std::string_view_literals;
    const World world;
    const std::string path = Files::Path(Files::DataFolder(), "text");
    const std::string_view writings[] = {
        "\xEF\xBB\xBF\xC3\xA9\xF0\x9F\x8E\xB5"sv, "\xFF\xFE\xE9\0\x3C\xD8\xB5\xDF"sv,
        "\xFE\xFF\0\xE9\xD8\x3C\xDF\xB5"sv,       "\xFF\xFE\0\0\xE9\0\0\0\xB5\xF3\1\0"sv,
        "\0\0\xFE\xFF\0\0\0\xE9\0\1\xF3\xB5"sv,
    };
    for (const std::string_view written : writings) {
        Files::Write(path, written);
        EXPECT_EQ(Files::ReadText(path), "é🎵");
    }
}

}  // namespace
