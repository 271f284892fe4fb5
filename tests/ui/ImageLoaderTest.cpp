#include "ui/ImageLoader.h"

#include "engine/draw/Picture.h"
#include "tests/Game.h"
#include "tests/engine/web/WebServer.h"

using namespace game;

namespace {

std::string Png(int width, int height) {
    const auto png =
        Pixels{width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width * height * 4), 255)}.EncodePng();
    return {reinterpret_cast<const char*>(png.data()), png.size()};
}

struct PicturesFromTheWeb : testing::Test {
    Game game;
    Object& object = Object::Create("Picture");
    RawImage& image = object.Add<RawImage>();
    ImageLoader& loader = object.Add<ImageLoader>();

    PicturesFromTheWeb() { loader.rawImage = image; }
    bool IsShown(int width) { return object.IsActive() && image.texture && image.texture->Width() == width; }
};

TEST_F(PicturesFromTheWeb, AreShownOrTheirObjectIsHidden) {
    const WebServer server({
        {"/small", Gives(Png(2, 3))},
        {"/missing", Gives("<html>lost</html>", "404 Not Found")},
        {"/page", Gives("<html>Please log in</html>")},
        {"/error", Gives(Png(2, 3), "500 Oh")},
    });
    for (const std::string& url :
         {server.Url("/missing"), server.Url("/page"), server.Url("/error"), std::string("http://127.0.0.1:1/"),
          std::string("file:///etc/hostname"), std::string("no address"), std::string()}) {
        loader.LoadFromUrlWithoutCache(url);
        EXPECT_TRUE(game.StepUntil([&] { return !object.IsActive(); })) << url;
        loader.LoadFromUrlWithoutCache(server.Url("/small"));
        EXPECT_TRUE(game.StepUntil([&] { return IsShown(2); })) << "the next one works, after " << url;
    }
}

TEST_F(PicturesFromTheWeb, TheLastCallWins) {
    std::atomic<bool> came = false, goOn = false, isOver = false;
    const auto late = [&](const std::string& answer) {
        return [&, answer](WebServer::Caller& caller) {
            came = true;
            while (!goOn) std::this_thread::yield();
            caller.Send(answer);
            isOver = true;
        };
    };
    const WebServer server({
        {"/late", late(AnswerWith(Png(1, 1)))},
        {"/fails-late", late("")},
        {"/last", Gives(Png(7, 1))},
    });
    for (const char* earlier : {"/late", "/fails-late"}) {
        came = goOn = isOver = false;
        loader.LoadFromUrlWithoutCache(server.Url(earlier));
        EXPECT_TRUE(game.StepUntil([&] { return came.load(); }));
        loader.LoadFromUrlWithoutCache(server.Url("/last"));
        EXPECT_TRUE(game.StepUntil([&] { return IsShown(7); }));
        goOn = true;
        EXPECT_TRUE(game.StepUntil([&] { return isOver.load(); }));
        game.Step(10);
        EXPECT_TRUE(IsShown(7)) << earlier;
    }
}

}  // namespace
