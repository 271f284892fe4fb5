#include "engine/video/VideoPlayer.h"

#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "engine/video/VideoFile.h"
#include "tests/engine/World.h"
#include "tests/engine/video/MakeVideo.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class VideoTest : public testing::Test {
protected:
    VideoPlayer& Make(bool withSound, bool playOnEnable = false) {
        const std::string file = Resources::Folder() + "/film.mkv";
        MakeVideo(file, 50, withSound);
        auto& player = Object::Create("Film").Add<VideoPlayer>();
        player.clip = Resources::Load<VideoClip>("film");
        player.playOnEnable = playOnEnable;
        player.onPrepared.Add(player, [&] { told.push_back("prepared"); });
        player.onStarted.Add(player, [&] { told.push_back("started"); });
        player.onSeekCompleted.Add(player, [&] { told.push_back("sought"); });
        player.onEndReached.Add(player, [&] { told.push_back("ended"); });
        player.onNewPicture.Add(player, [&](const Pixels& pixels) { shown = PictureNumber(pixels); });
        return player;
    }
    std::vector<std::string> Told() { return std::exchange(told, {}); }
    static bool IsSilent() {
        const auto heard = Sound::Heard();
        return std::all_of(heard.begin(), heard.end(), [](float sample) { return std::abs(sample) < 0.001f; });
    }

    World world;
    std::vector<std::string> told;
    int shown = -1;
};

TEST_F(VideoTest, ShowsThePictureOfEveryMoment) {
    for (const bool withSound : {false, true}) {
        SCOPED_TRACE(withSound);
        VideoPlayer& player = Make(withSound);
        EXPECT_NEAR(player.Length(), 2, 0.01) << "known before it is prepared";
        player.Play();
        EXPECT_THAT(Told(), IsEmpty()) << "everything comes in later frames";
        world.Step(2);
        EXPECT_THAT(Told(), ElementsAre("prepared", "started"));
        EXPECT_EQ(shown, 0);
        for (int frame = 1; frame < 120; ++frame) {
            world.Step();
            ASSERT_NEAR(player.Position(), frame / 60.0, 0.0001);
            ASSERT_EQ(shown, static_cast<int>(player.Position() * 25 + 0.01)) << frame;
        }
        world.Step(2);
        EXPECT_THAT(Told(), ElementsAre("ended"));
        EXPECT_FALSE(player.IsPlaying());
        player.object().DestroyNow();
    }
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST_F(VideoTest, SeeksAndGoesOnFromThere) {
    VideoPlayer& player = Make(true);
    player.Prepare();
    world.Step(2);
    player.Seek(1.5);
    world.Step(2);
    EXPECT_THAT(Told(), ElementsAre("prepared", "sought"));
    EXPECT_EQ(shown, 37) << "a paused video shows where it is";
    player.Play();
    world.Step(8);
    EXPECT_EQ(shown, 40);
    player.Seek(0.2);
    world.Step(13);
    EXPECT_THAT(Told(), ElementsAre("started", "sought"));
    EXPECT_NEAR(player.Position(), 0.4, 0.001);
    player.Pause();
    world.Step(10);
    EXPECT_NEAR(player.Position(), 0.4, 0.001);
    player.speed = 2;
    player.Play();
    world.Step(14);
    EXPECT_NEAR(player.Position(), 0.4 + 13 / 30.0, 0.001);

    player.Seek(100);
    world.Step(3);
    EXPECT_FALSE(player.IsPlaying()) << "it has ended";
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST_F(VideoTest, LoopsAndStartsByItself) {
    VideoPlayer& player = Make(true, true);
    player.loop = true;
    world.Step(60 * 5);
    EXPECT_THAT(Told(), ElementsAre("prepared", "started", "ended", "ended"));
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_NEAR(player.Position(), 1, 0.15);
    player.Seek(5.5);
    world.Step(2);
    EXPECT_EQ(shown, 37) << "in its third round";
}

TEST_F(VideoTest, ChangesToAnotherVideo) {
    VideoPlayer& player = Make(true);
    player.Play();
    world.Step(30);
    MakeVideo(Resources::Folder() + "/other.mkv", 10, true);
    player.link = Resources::Folder() + "/other.mkv";
    player.Prepare();
    world.Step(10);
    EXPECT_TRUE(player.IsPrepared() && !player.IsPlaying() && IsSilent());
    EXPECT_NEAR(player.Length(), 0.4, 0.01);
    player.Play();
    world.Step(13);
    EXPECT_EQ(shown, 5);
    EXPECT_FALSE(IsSilent());
}

TEST_F(VideoTest, FallsSilentWithItsObject) {
    VideoPlayer& player = Make(true, true);
    world.Step(10);
    EXPECT_FALSE(IsSilent());
    player.object().SetActive(false);
    world.Step(2);
    EXPECT_TRUE(IsSilent());
}

TEST_F(VideoTest, IsSeenOnASpriteAndBehindACamera) {
    world.Write("scenes/S.xml", R"(<scene>
        <object name="Camera" position="0 0 10"><Camera background="#000080"/></object>
        <object name="Film" position="0 4" scale="2 2"><SpriteRenderer/></object>
    </scene>)");
    world.Open("S");
    VideoPlayer& player = Make(false);
    player.targetCamera = Camera::Main();
    auto& renderer = player.object().Add<SpriteRenderer>();
    player.object().position = {0, 4, 0};
    player.Play();
    world.Step(60);
    const Pixels picture = Picture::Capture();
    EXPECT_EQ(renderer.sprite->Size(), Vector2(70, 38));
    EXPECT_EQ(picture.At(360, 640).Hex(), picture.At(360, 240).Hex());
    EXPECT_EQ(picture.At(5, 640).Hex(), picture.At(360, 240).Hex());
    EXPECT_EQ(picture.At(360, 440).Hex(), "000080") << "it keeps its shape";
}

// As a recorder leaves it that writes to a stream.
void RemoveLength(const std::string& file) {
    std::string bytes = Files::ReadText(file);
    bytes.replace(bytes.find("\x44\x89\x88"), 3, "\xEC\x89 ");  // an element without a meaning, as long as the length's
    Files::Write(file, bytes);
}

TEST_F(VideoTest, SaysWhyItCantPlay) {
    VideoPlayer& player = Make(false);
    std::string error;
    player.onError.Add(player, [&](const std::string& text) { error = text; });
    world.Write("broken.mp4", "no film at all");
    MakeVideo(Resources::Folder() + "/wide.mkv", 1, false, 4200);
    MakeVideo(Resources::Folder() + "/late.mkv", 1, true, 70, 36'000);
    MakeVideo(Resources::Folder() + "/endless.mkv", 10, false);
    RemoveLength(Resources::Folder() + "/endless.mkv");
    for (const char* name : {"/broken.mp4", "/missing.mp4", "/wide.mkv", "/late.mkv", "/endless.mkv"}) {
        world.problems.clear();
        player.link = Resources::Folder() + name;
        player.Play();
        EXPECT_EQ(error, "");
        world.Step(2);
        EXPECT_THAT(error, HasSubstr(name));
        EXPECT_THAT(world.problems, ElementsAre(HasSubstr(name)));
        EXPECT_FALSE(player.IsPlaying());
        error.clear();
    }
}

TEST(VideoSound, MayGoOnWithFewerChannels) {
    const auto sound = VideoFile::ReadSound(std::filesystem::path(__FILE__).replace_filename("stereo-then-mono.mkv"));
    ASSERT_TRUE(sound);
    EXPECT_NEAR(static_cast<double>(sound->samples.size()) / 2 / sound->sampleRate, 0.45, 0.05);
    for (const double second : {0.1, 0.35}) {
        const auto from = sound->samples.begin() + static_cast<long>(second * sound->sampleRate) * 2;
        EXPECT_GT(*std::max_element(from, from + 1000), 1000) << second;
    }
}

}  // namespace
