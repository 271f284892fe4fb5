#include "modes/ball/MyYoutubePlayer.h"

#include "engine/storage/Resources.h"
#include "tests/Game.h"
#include "tests/engine/video/MakeVideo.h"

using namespace game;

namespace {

TEST(MyYoutubePlayer, PlaysWhatStandsBehindAnAddress) {
    Game game(
        {{"PlatformVideos.xml",
          R"(<PlatformVideos><listVideo><item link="https://film" video="film"/></listVideo></PlatformVideos>)"}});
    MakeVideo(Resources::Folder() + "/film.mkv", 50, true);
    auto& player = Object::Create("Screen").Add<Skylane::MyYoutubePlayer>();
    const VideoPlayer& video = *player.object().Get<VideoPlayer>();
    int errors = 0;
    player.OnYoutubeLoadedError.Add(player, [&] { ++errors; });

    player.LoadYoutubeVideo("https://film");
    game.Step(10);
    EXPECT_TRUE(video.IsPrepared());
    EXPECT_FALSE(video.IsPlaying());
    player.Play(1);
    game.Step(10);
    EXPECT_TRUE(video.IsPlaying());
    EXPECT_NEAR(video.Position(), 1.1, 0.1);
    EXPECT_EQ(errors, 0);

    player.LoadYoutubeVideo("https://nothing");
    game.Step(10);
    EXPECT_EQ(errors, 1);
}

}  // namespace
