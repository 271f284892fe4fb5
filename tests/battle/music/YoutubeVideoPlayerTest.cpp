#include "battle/music/YoutubeVideoPlayer.h"

#include "battle/stage/MapData.h"
#include "core/GameConstants.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"
#include "tests/engine/video/MakeVideo.h"

using namespace game;
using testing::Each;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr float frame = 1.0f / 60;

class SongVideo : public testing::Test {
protected:
    SongVideo() {
        MakeVideo(Resources::Folder() + "/film.mkv", 50, true);
        auto& screen = Object::Create("Screen");
        video = screen.Add<VideoPlayer>();
        video->link = "https://film";
        video->onNewPicture.Add(*video, [this](const Pixels& picture) { shown = PictureNumber(picture); });
        player = screen.Add<YoutubeVideoPlayer>();
        player->gLoadingError = Object::Create("Error");
        player->gLoadingError->SetActive(false);
        player->onLoadMusicCompleted.Add(*player, [this] { ++loaded; });
        player->onLoadMusicError.Add(*player, [this] { ++failed; });
        stage = Object::Create("Stage").Add<MapData>();
        stage->musicInst = std::make_shared<AudioClip>(std::vector<std::int16_t>(5 * 8000, 9999), 1, 8000);
        song->hasVocal = false;
    }
    void Load(bool isVideoOnly) {
        stage->isYoutubeVideoOnly = isVideoOnly;
        player->LoadSongAudio(song, stage);
        game.Step(6);
    }
    void ExpectInStep(const char* when) const {
        const float time = player->GetTime();
        EXPECT_NEAR(std::remainder(time - video->Position(), 2.0), 0, 0.05) << when;
        EXPECT_NEAR(shown, std::fmod(time, 2.0f) * 25, 1.6f) << when;
    }
    void WaitForVideo() { game.Step(static_cast<int>(GameConstants::VIDEO_LOAD_WAIT / frame) + 2); }

    Game game{
        {{"PlatformVideos.xml",
          R"(<PlatformVideos><listVideo><item link="https://film" video="film"/></listVideo></PlatformVideos>)"}}};
    Shared<Song> song = std::make_shared<Song>();
    Ref<VideoPlayer> video;
    Ref<YoutubeVideoPlayer> player;
    Ref<MapData> stage;
    int loaded = 0, failed = 0, shown = -1;
};

TEST_F(SongVideo, BeginsByItselfOnlyWithoutASong) {
    game.Step(30);
    EXPECT_TRUE(video->IsPlaying()) << "on a preview";
    EXPECT_THAT(Sound::Heard(), Each(0)) << "over the music of the menus";
    Load(false);
    EXPECT_FALSE(video->IsPlaying());
    EXPECT_EQ(video->Position(), 0);
}

TEST_F(SongVideo, FollowsTheSongWhateverHappens) {
    video->loop = true;  // it is shorter than the song
    Load(true);
    EXPECT_EQ(loaded, 1);
    player->Play();
    game.Step(30);
    ExpectInStep("from the start");
    game.Step(100);
    ExpectInStep("in its second round");
    player->ChangeTime(4.5f);
    game.Step(10);
    ExpectInStep("after a jump");
    player->ChangeTime(1.2f);
    game.Step(10);
    ExpectInStep("after a revival");
    player->Pause();
    game.Step(20);
    ExpectInStep("in a pause");
    player->Play();
    player->ChangePlaybackSpeed(1.5f);
    game.Step(20);
    ExpectInStep("at another speed");
    player->ChangePlaybackSpeed(1);
    video->Pause();  // as if frames had been lost
    game.Step(18);
    video->Play();
    game.Step(90);
    ExpectInStep("after it was held up");
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(SongVideo, EndsOnItsLastPictureWhenTheSongIsLonger) {
    Load(true);
    player->Play();
    game.Step(150);
    player->Pause();
    player->Play();
    game.Step(10);
    EXPECT_EQ(shown, 49) << "it doesn't begin again";
    player->ChangeTime(1);
    game.Step(12);
    ExpectInStep("but it does after a revival");
}

TEST_F(SongVideo, IsTheClockWhenItCarriesTheSound) {
    const struct {
        int start, end;
        float length;
    } cases[] = {{0, 0, 2}, {1, 0, 1}, {0, 1, 1}, {1, 9, 1}};
    for (const auto& [start, end, length] : cases) {
        loaded = 0;
        player->startTime = start;
        player->endTime = end;
        Load(false);
        EXPECT_EQ(loaded, 1);
        EXPECT_NEAR(player->GetLength(), length, 0.01f);
        EXPECT_NEAR(player->GetTime(), 0, 0.001f);
        player->Play();
        player->SetVolume(false, 0);
        game.Step(30);
        EXPECT_NEAR(player->GetTime(), 0.5f, 2 * frame);
        EXPECT_GT(std::ranges::max(Sound::Heard()), 0.01f);
        player->Pause();
    }
}

TEST_F(SongVideo, IsWaitedForButNotInAPause) {
    Load(true);
    player->ChangeTime(1);
    player->Play();
    EXPECT_FALSE(player->GetAudioSource()->IsPlaying()) << "it is still sought";
    player->Pause();
    game.Step(10);
    EXPECT_FALSE(player->GetAudioSource()->IsPlaying() || video->IsPlaying());
    player->Play();
    game.Step(2);
    EXPECT_TRUE(player->GetAudioSource()->IsPlaying() && video->IsPlaying());
}

TEST_F(SongVideo, LeavesTheSongAloneWhenItDoesntCome) {
    const struct {
        const char* link;
        bool isSilent;  // nothing is heard of it
    } cases[] = {{"https://unlisted", false}, {"https://film", true}};
    for (const auto& [link, isSilent] : cases) {
        for (const bool isVideoOnly : {true, false}) {
            SCOPED_TRACE(testing::Message() << link << " " << isVideoOnly);
            loaded = failed = 0;
            player->gLoadingError->SetActive(false);
            video->link = link;
            video->SetEnabled(!isSilent);
            Load(isVideoOnly);
            EXPECT_EQ(loaded + failed, isSilent ? 0 : 1);
            WaitForVideo();
            video->SetEnabled(true);
            game.Step(5);
            EXPECT_EQ(loaded, isVideoOnly) << "also when it comes too late";
            EXPECT_EQ(failed, !isVideoOnly) << "there is no sound";
            EXPECT_TRUE(player->gLoadingError->IsActive());
            if (!isVideoOnly) continue;
            player->ChangeTime(2);
            player->Play();
            game.Step(31);
            EXPECT_NEAR(player->GetTime(), 2.5f, 0.05f);
            player->Pause();
        }
    }
}

TEST_F(SongVideo, GoesWithItsStageWhileItLoads) {
    for (int frames = 0; frames < 4; ++frames) {
        auto& left = Instantiate(player->object());
        left.Get<YoutubeVideoPlayer>()->LoadSongAudio(song, stage);
        left.Get<YoutubeVideoPlayer>()->Play();
        game.Step(frames);
        left.DestroyNow();
    }
    WaitForVideo();
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(SongVideo, PlaysAClipOfTheCallerAlone) {
    player->LoadSongAudio(song, stage->musicInst);
    EXPECT_EQ(loaded, 1);
    player->Play();
    game.Step(31);
    EXPECT_NEAR(player->GetTime(), 0.5f, 0.05f);
}

}  // namespace
