#include "core/storage/ImageDownloader.h"

#include "engine/services/RemoteValues.h"
#include "tests/Game.h"
#include "tests/engine/web/WebServer.h"

using namespace game;

namespace {

std::string Answer(const std::string& body) {
    return Format("HTTP/1.1 200 OK\r\nContent-Length: {0}\r\n\r\n", body.size()) + body;
}

std::string RedPicture() {
    const auto png = Pixels{2, 1, {255, 0, 0, 255, 255, 0, 0, 255}}.EncodePng();
    return {reinterpret_cast<const char*>(png.data()), png.size()};
}

TEST(ImageDownloader, OnlyAGoodDownloadReplacesTheOldFile) {
    WebServer server({
        {"/chart", Says(Answer("{}"))},
        {"/picture", Says(Answer(RedPicture()))},
        {"/half-picture", Says(Answer(RedPicture().substr(0, 30)))},
        {"/page", Says(Answer("<html>Please log in</html>"))},
        {"/fails", Says("HTTP/1.1 500 Oh\r\nContent-Length: 4\r\n\r\noops")},
        {"/half", Says("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf")},
        {"/garbage", Says("\x01\x02 no web server\r\n\r\n")},
    });
    const struct {
        std::string path, type;
        bool isSaved;
    } cases[] = {
        {"/chart", "json", true},   {"/picture", "image", true}, {"/half-picture", "image", false},
        {"/page", "image", false},  {"/page", "json", false},    {"/fails", "json", false},
        {"/fails", "image", false}, {"/half", "json", false},    {"/garbage", "json", false},
        {"/chart", "Json", false},
    };
    Game game;
    for (const auto& [path, type, isSaved] : cases) {
        ASSERT_TRUE(ImageDownloader::writeText("banner", "old"));
        std::optional<bool> heard;
        ImageDownloader::download(server.Url(path), "banner", type, [&](bool saved) { heard = saved; });
        ASSERT_TRUE(game.StepUntil([&] { return heard.has_value(); })) << path;
        EXPECT_EQ(*heard, isSaved) << path << " as " << type;
        EXPECT_EQ(ImageDownloader::loadText("banner") != "old", isSaved) << path << " as " << type;
    }

    ImageDownloader::download(server.Url("/picture"), "banner", "image", {});
    ASSERT_TRUE(game.StepUntil([] { return ImageDownloader::loadSprite("banner") != nullptr; }));
    EXPECT_EQ(ImageDownloader::loadSprite("banner")->Size(), Vector2(2, 1));
}

TEST(ImageDownloader, NamesFromAServerAreNoPaths) {
    Game game;
    EXPECT_TRUE(ImageDownloader::writeText("/ugh.json", "{}"));
    EXPECT_TRUE(ImageDownloader::isFileExist("ugh.json"));
    EXPECT_EQ(ImageDownloader::loadText("/ugh.json"), "{}");

    game.Write("secret", "text");  // beside the data folder
    for (const char* name : {"../assets/secret", "/../assets/secret", "//ugh.json", "MusicData/ugh", "..", ""}) {
        EXPECT_FALSE(ImageDownloader::isFileExist(name)) << name;
        EXPECT_EQ(ImageDownloader::loadText(name), "") << name;
        EXPECT_FALSE(ImageDownloader::loadSprite(name)) << name;
        EXPECT_FALSE(ImageDownloader::writeText(name, "{}")) << name;
    }
}

TEST(ImageDownloader, AFileFromAServerReplacesNoneOfOurs) {
    Game game;
    EXPECT_TRUE(ImageDownloader::writeText("/remote.json", R"({"MAXHEL": 1})"));
    EXPECT_FALSE(RemoteValues::IsReady());
}

}  // namespace
