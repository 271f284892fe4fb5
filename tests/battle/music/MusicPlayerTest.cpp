#include "battle/music/MusicPlayer.h"

#include <sndfile.h>

#include <filesystem>

#include "battle/music/MusicVideoPlayer.h"
#include "battle/stage/MapData.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Files.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "tests/Game.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr float frame = 1.0f / 60;

// A ramp on one side only: while two of them are heard together, both sides are the same.
Shared<AudioClip> Ramp(bool right, float seconds) {
    std::vector<std::int16_t> samples(static_cast<std::size_t>(seconds * Sound::sampleRate) * 2);
    for (std::size_t i = right; i < samples.size(); i += 2) samples[i] = static_cast<std::int16_t>(i / 2 % 20011 + 1);
    return std::make_shared<AudioClip>(std::move(samples), 2, Sound::sampleRate);
}

void WriteMusic(const std::string& folder, const std::string& name, int frames = Sound::sampleRate) {
    std::filesystem::create_directories(folder + "/MusicData");
    SF_INFO info{.samplerate = Sound::sampleRate, .channels = 1, .format = SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III};
    SNDFILE* file = sf_open((folder + "/MusicData/" + name + ".mp3").c_str(), SFM_WRITE, &info);
    const std::vector<float> silence(static_cast<std::size_t>(frames));
    sf_writef_float(file, silence.data(), frames);
    sf_close(file);
}

class SongPlayer : public testing::Test {
protected:
    SongPlayer() {
        player = Object::Create("Player").Add<MusicPlayer>();
        player->onLoadMusicCompleted.Add(*player, [this] { ++loaded; });
        player->onLoadMusicError.Add(*player, [this] { ++failed; });
        stage = Object::Create("Stage").Add<MapData>();
        song->id = "song";
    }
    void LoadFromStage(float voiceSeconds) {
        stage->musicInst = Ramp(false, 4);
        stage->musicVoice = Ramp(true, voiceSeconds);
        player->LoadSongAudio(song, stage);
        world.Step(2);
    }
    void ExpectBothTogether(const char* when) {
        for (int i = 0; i < 6; ++i) {
            world.Step(1, 0.0171f);
            const auto heard = Sound::Heard();
            ASSERT_NE(heard.back(), 0) << when;
            for (std::size_t s = 0; s < heard.size(); s += 2) ASSERT_FLOAT_EQ(heard[s], heard[s + 1]) << when;
        }
    }

    Game world;
    Shared<Song> song = std::make_shared<Song>();
    Ref<MusicPlayer> player;
    Ref<MapData> stage;
    int loaded = 0, failed = 0;
};

TEST_F(SongPlayer, KeepsBothTracksTogetherToTheSample) {
    LoadFromStage(4);
    player->Play();
    ExpectBothTogether("from the start");
    player->ChangePlaybackSpeed(0.7f);
    ExpectBothTogether("slower");
    player->ChangeTime(1.2345f);
    ExpectBothTogether("after a jump");
    player->Pause();
    world.Step(5);
    player->Play();
    player->Play();
    ExpectBothTogether("after a pause");
}

TEST_F(SongPlayer, VoicesThatHaveEndedStaySilentAfterAPause) {
    LoadFromStage(1);
    player->Play();
    world.Step(90);
    player->Pause();
    world.Step();
    player->Play();
    world.Step(3);
    const auto heard = Sound::Heard();
    EXPECT_NE(heard[heard.size() - 2], 0);
    EXPECT_NEAR(heard.back(), 0, 1e-6);
}

TEST_F(SongPlayer, TheTimeRunsEvenlyAndNeverFallsBack) {
    LoadFromStage(4);
    player->Play();
    world.Step();
    const auto expectSteps = [&](int frames, float step, const char* when) {
        for (int i = 0; i < frames; ++i) {
            const float before = player->GetTime();
            world.Step(1, frame);
            ASSERT_NEAR(player->GetTime() - before, step, 0.0001f) << when;
        }
    };
    expectSteps(60, frame, "while it plays");
    player->Pause();
    expectSteps(5, 0, "while it is paused");
    player->Play();
    expectSteps(5, frame, "after the pause");
    player->ChangePlaybackSpeed(1.5f);
    expectSteps(60, 1.5f * frame, "faster");
    player->ChangeTime(3.9f);
    EXPECT_NEAR(player->GetTime(), 3.9f, 0.0001f);
    world.Step(30);
    EXPECT_EQ(player->GetTime(), player->GetLength()) << "at the end it waits for whoever asks";
    player->Pause();
    player->Play();
    world.Step(3);
    EXPECT_EQ(player->GetTime(), player->GetLength());
}

class SongVolume : public testing::TestWithParam<std::string> {};
INSTANTIATE_TEST_SUITE_P(Every, SongVolume, testing::ValuesIn(Songs()));

// Whoever sets the volume in the menus would be startled otherwise.
TEST_P(SongVolume, IsNearThatOfTheMenus) {
    Game game({}, World::Assets::OfTheGame);
    game.Open("Loading");
    game.Step(20);
    double peak = 0;
    const auto decibels = [&] {
        game.Step(20);
        double power = 0;
        for (int i = 0; i < 1000; ++i) {
            game.Step(1, 0.05f);
            for (const float sample : Sound::Heard()) {
                power += sample * sample / Sound::Heard().size();
                peak = std::max<double>(peak, std::abs(sample));
            }
        }
        return 10 * std::log10(power / 1000);
    };
    AudioManager2::Instance().PlayBGMusic("menuTheme");
    const double menus = decibels();
    EXPECT_GT(menus, -26) << "too quiet for a phone";
    AudioManager2::Instance().StopBGM();

    auto& stage = Object::Create("Stage").Add<MapData>();
    stage.musicInst = Resources::Load<AudioClip>("Level/" + GetParam() + "_Inst");
    stage.musicVoice = Resources::Load<AudioClip>("Level/" + GetParam() + "_Voices");
    const auto song = std::make_shared<Song>();
    song->hasVocal = true;
    auto& player = Object::Create("Player").Add<MusicPlayer>();
    player.onLoadMusicCompleted.Add(player, [&] {
        player.Play();
        player.ChangeTime(player.GetLength() - 55);  // with the last chorus, which is the loudest
    });
    player.LoadSongAudio(song, stage);
    EXPECT_NEAR(decibels(), menus, 4);
    EXPECT_LT(20 * std::log10(peak), -5) << "no room for effects";
}

TEST_F(SongPlayer, TellsOnceThatTheStagesMusicIsReady) {
    stage->musicInst = Ramp(false, 1);
    for (const bool hasVocal : {false, true}) {
        song->hasVocal = hasVocal;
        stage->musicVoice = hasVocal ? Ramp(true, 1) : nullptr;
        loaded = 0;
        player->LoadSongAudio(song, stage);
        EXPECT_EQ(loaded, 0) << "who wants to know may still come";
        world.Step(3);
        player->CheckLoadCompleted();
        EXPECT_EQ(loaded, 1);
    }
    player->Dispose();
    EXPECT_GT(stage->musicInst->Length(), 0) << "it belongs to the stage";
}

TEST_F(SongPlayer, IsReadyForTheCalibrationOverAPausedSong) {
    Time::SetScale(0);
    LoadFromStage(1);
    EXPECT_EQ(loaded, 1);
}

TEST_F(SongPlayer, TellsThatTheStagesMusicIsBroken) {
    stage->musicInst = std::make_shared<AudioClip>(std::vector<std::int16_t>(), 2, Sound::sampleRate);
    player->LoadSongAudio(song, stage);
    world.Step(3);
    EXPECT_EQ(loaded, 0);
    EXPECT_EQ(failed, 1);
}

TEST_F(SongPlayer, PlaysMusicOfOnesOwnNoLouderThanSongs) {
    for (const auto& [made, heard] : {std::pair(0.8f, 0.12f), {0.4f, 0.12f}, {0.05f, 0.05f}}) {
        const std::vector level(Sound::sampleRate, static_cast<std::int16_t>(made * 32768));
        player->LoadSongAudio(song, std::make_shared<AudioClip>(level, 1, Sound::sampleRate));
        player->Play();
        world.Step(5);
        EXPECT_NEAR(Sound::Heard().back(), heard, 0.005f) << made;
    }
}

TEST_F(SongPlayer, PlaysAClipOfTheCallerAlone) {
    player->LoadSongAudio(song, Ramp(false, 1));
    EXPECT_EQ(loaded, 1);
    EXPECT_FALSE(song->hasVocal);
}

TEST_F(SongPlayer, ReadsFilesWhenTheStageHasNoMusic) {
    const std::string installed = Resources::Folder(), downloads = Files::DownloadFolder();
    WriteMusic(installed, "song_Inst");
    WriteMusic(installed, "song_Voices");
    WriteMusic(downloads, "plain", 2 * Sound::sampleRate);
    WriteMusic(installed, "plain");
    WriteMusic(downloads, "../secret");
    Files::Write(downloads + "/MusicData/broken.mp3", "<html>Not found</html>");
    WriteMusic(installed, "half_Inst");

    const struct {
        std::string id;
        bool hasVocal;
        float length;  // 0: it can't be played
    } cases[] = {{"song", true, 1},    {"plain", false, 2},     {"nothing", false, 0},
                 {"broken", false, 0}, {"../secret", false, 0}, {"half", true, 0}};
    for (const auto& [id, hasVocal, length] : cases) {
        song->id = id;
        song->hasVocal = hasVocal;
        loaded = failed = 0;
        player->LoadSongAudio(song, stage);
        EXPECT_TRUE(world.StepUntil([&] { return loaded + failed > 0; })) << id;
        world.Step(3);
        EXPECT_EQ(loaded, length > 0 ? 1 : 0) << id;
        EXPECT_EQ(failed, length > 0 ? 0 : 1) << id;
        EXPECT_EQ(world.problems.empty(), length > 0) << id;
        if (length > 0) EXPECT_NEAR(player->GetLength(), length, 0.1f) << id;
        world.problems.clear();
    }
}

}  // namespace
