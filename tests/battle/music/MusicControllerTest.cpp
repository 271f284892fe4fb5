#include "battle/music/MusicController.h"

#include "battle/music/MusicVideoPlayer.h"
#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Files.h"
#include "engine/time/Time.h"
#include "tests/battle/Play.h"
#include "tests/engine/video/MakeVideo.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr float frame = 1.0f / 60;

Shared<AudioClip> Silence(float seconds) {
    return std::make_shared<AudioClip>(std::vector<std::int16_t>(static_cast<std::size_t>(seconds * 8000)), 1, 8000);
}

class SkippingPlay : public Play {
public:
    float skipped = 0;
    void SkipTime(float seconds) override { skipped = seconds; }
};
DESCRIBE(SkippingPlay, BASE(Component))

class Beats : public Component, public ITickable {
public:
    std::vector<float> times;
    std::function<float()> now;
    void Tick(int) override { times.push_back(now()); }
};
DESCRIBE(Beats, BASE(Component))

class Clock : public testing::Test {
protected:
    Clock() {
        level = Object::Create("Selection").Add<LevelController>();
        play = Object::Create("Play").Add<SkippingPlay>();
        play->mapData = Object::Create("Stage").Add<MapData>();
        music = Object::Create("Music").Add<MusicController>();
        music->musicPlayer = music->object().Add<MusicPlayer>();
        const auto chart = std::make_shared<TextAsset>();
        chart->text = R"({"bpm": 120, "track_1": [{"notes": [[{}]]}]})";
        play->mapData->noteDatas = {chart};
        song->id = "song";
    }
    void Load(float seconds) {
        play->mapData->musicInst = Silence(seconds);
        music->Init(song, *play);
        music->LoadMusic(song);
        game.Step(2);
    }
    // The notes of a chart: start, length, whether it is the player's.
    void SetNotes(std::vector<BoxBaseData> notes) {
        music->levelData = music->object().GetOrAdd<LevelData>();
        music->levelData->boxes = std::move(notes);
        music->currentNoteIndex = 0;
    }
    std::vector<float> Due(float time) {
        std::vector<float> starts;
        while (const BoxBaseData* note = music->GetNextNote(time)) starts.push_back(note->start_time);
        return starts;
    }

    Game game{{}, World::Assets::OfTheGame};
    Shared<Song> song = std::make_shared<Song>();
    Ref<LevelController> level;
    Ref<SkippingPlay> play;
    Ref<MusicController> music;
};

TEST_F(Clock, PlaysTheChosenPartOfTheSong) {
    const struct {
        float songStart, songEnd;
        int customStart, customEnd;
        float start, end;  // with 20 seconds of music
        float paid = 1;    // a share of the coins
    } cases[] = {
        {0, 0, 0, 0, 0, 0},          {3, 15, 0, 0, 3, 15},
        {3, 15, 5, 9, 5, 9, 0.2f},   {3, 15, 9, 5, 9, 15, 0.3f},  // such an end is none
        {0, 0, 15, 0, 15, 0, 0.25f}, {30, 45, 0, 0, 0, 20},       // not in this music
        {3, 15, 16, 0, 16, 0, 0.2f},                              // behind the usual end
    };
    for (const auto& each : cases) {
        song->startTime = each.songStart;
        song->endTime = each.songEnd;
        level->startTimeCustom = each.customStart;
        level->endTimeCustom = each.customEnd;
        play->skipped = 0;
        Load(20);
        EXPECT_TRUE(music->CanStartGame());
        EXPECT_EQ(music->GetTotalTimePlay(), 20);
        EXPECT_EQ(music->currentSong->startTime, each.start);
        EXPECT_EQ(music->currentSong->endTime, each.end);
        EXPECT_EQ(play->skipped, each.start);
        EXPECT_FLOAT_EQ(music->ChosenShare(), each.paid);
        EXPECT_EQ(song->startTime, each.songStart) << "the catalogue stays as it is";
        music->Dispose();
    }
}

TEST_F(Clock, MeasuresThePlayersOwnMusicByTheSongWhoseNotesItHas) {
    for (const auto& [own, end, paid] : {std::tuple(2.0f, 2.0f, 0.1f), {15, 15, 0.75f}, {20, 20, 1}, {600, 20, 1}}) {
        level->customAudioClip = Silence(own);
        Load(20);
        EXPECT_EQ(music->GetEndTime(), end) << own;
        EXPECT_FLOAT_EQ(music->ChosenShare(), paid) << own;
        music->Dispose();
    }
}

TEST_F(Clock, EndsTheSongJustBeforeItsMusicDoes) {
    Load(4);
    float lastNotes = 0;
    music->PlayMusic();
    while (!music->CheckEndSong()) {
        game.Step();
        if (music->CanGenerateNextNote()) lastNotes = music->GetCurrentTimePlay();
        ASSERT_LT(music->GetCurrentTimePlay(), 4);
    }
    EXPECT_NEAR(lastNotes, 4 - 1.1f - 2 * frame, 1.1f * frame);
    const float end = music->GetCurrentTimePlay();
    EXPECT_NEAR(end, 4 - 0.1f - 2 * frame, 1.1f * frame);
    game.Step(3);
    EXPECT_EQ(music->GetCurrentTimePlay(), end) << "it is paused";

    music->currentSong->endTime = 0;
    music->Dispose();
    EXPECT_FALSE(music->CheckEndSong()) << "nothing is known of its end";

    song->endTime = 2;
    Load(4);
    music->PlayMusic();
    while (!music->CheckEndSong()) game.Step();
    EXPECT_NEAR(music->GetCurrentTimePlay(), 2 - 0.1f - 2 * frame, 1.1f * frame) << "a part of it is played";
}

TEST_F(Clock, TicksWithTheMusicAndWithTheSceneAroundIt) {
    auto& beats = Object::Create("Beats").Add<Beats>();
    music->Add(&beats.object());
    beats.now = [] { return Time::SinceSceneLoad(); };
    Load(10);
    game.Step(60);
    ASSERT_FALSE(beats.times.empty()) << "before the song, too";
    beats.now = [this] { return music->GetCurrentTimePlay(); };
    beats.times.clear();

    music->PlayMusic();
    const auto expectBeats = [&](float seconds, std::vector<float> expected, const char* when) {
        game.Step(static_cast<int>(seconds / frame));
        std::erase(beats.times, 0);  // those of the scene, before the music
        ASSERT_EQ(beats.times.size(), expected.size()) << when;
        for (std::size_t i = 0; i < expected.size(); ++i) {
            EXPECT_NEAR(beats.times[i], expected[i] + frame / 2, frame) << when;
        }
        beats.times.clear();
    };
    expectBeats(1.6f, {0, 0.5f, 1, 1.5f}, "120 beats a minute");
    music->PauseMusic();
    expectBeats(1, {}, "while it is paused");
    music->PlayMusic();
    music->SetTimePlayMusic(0.6f);
    expectBeats(0.8f, {0.6f, 1}, "after a jump back, at once and then in time");
    music->ChangeBPM(60);
    music->ChangeBPM(0);
    expectBeats(1, {1.4f, 2}, "at another tempo");
}

TEST_F(Clock, FollowsTheTempoOfTheChartWhoeverPlaysItsNotes) {
    play->mapData->noteDatas[0]->text = R"({"bpm": 120, "track_1": [{"notes": [[
        {"start_time": 1.2, "bpm": 60, "note_id": -1}, {"start_time": 2.5, "bpm": 60},
        {"start_time": 4, "bpm": 240}]]}]})";
    auto& beats = Object::Create("Beats").Add<Beats>();
    music->Add(&beats.object());
    beats.now = [this] { return music->GetCurrentTimePlay(); };
    Load(10);
    const auto expectBeats = [&](float from, float to, const std::vector<float>& expected) {
        music->SetTimePlayMusic(from);
        beats.times.clear();
        while (music->GetCurrentTimePlay() < to) game.Step();
        std::erase(beats.times, 0);
        EXPECT_THAT(beats.times, testing::Pointwise(testing::FloatNear(1.1f * frame), expected));
    };
    music->PlayMusic();
    expectBeats(0, 4.6f, {0, 0.5f, 1, 1.2f, 2.2f, 3.2f, 4, 4.25f, 4.5f});
    expectBeats(1.5f, 2.3f, {1.5f, 2.2f});  // at once after a jump, and then in time
    EXPECT_EQ(music->bpm, 60);
    expectBeats(0.3f, 0.6f, {0.3f, 0.5f});
}

TEST_F(Clock, LetsCharactersSingInPlaceOfTheRecordedVoices) {
    auto& singer = Object::Create("Singer").Add<Character>();
    singer.SoundFontClip = std::make_shared<AudioClip>(std::vector<std::int16_t>(8000, 9999), 1, 8000);
    singer.SoundFontTextAsset = std::make_shared<TextAsset>();
    singer.SoundFontTextAsset->text = R"([{"key": 60, "end": 8000}])";
    singer.soundFontSampleRate = 8000;
    play->mapData->myPlayer = play->mapData->opPlayer = singer;
    Load(10);
    play->gameState = GameState::PLAYING;
    play->mapData->voiceData = std::make_shared<TextAsset>();
    music->voiceData = music->object().Add<LevelData>();
    music->voiceData->averageBfMidi = 60;
    singer.InitSoundFont(*music->voiceData, true);
    auto& notes = music->voiceData->boxes;
    notes = {{.start_time = 0.5f, .midi = 60, .isBfVoice = true},
             {.length = 9, .start_time = 1, .midi = 60, .isBfVoice = true, .isOpVoice = true},
             {.start_time = 3, .midi = 60, .isOpVoice = true}};

    const auto& recorded = *music->musicPlayer->object().Find("Voice")->Get<AudioSource>();
    const auto isSinging = [] { return Sound::Heard().back() > 0.1f; };
    music->SetTimePlayMusic(0.8f);
    music->PlayMusic();
    game.Step(6);
    EXPECT_FALSE(isSinging()) << "what was skipped is not sung all at once";
    game.Step(15);
    EXPECT_TRUE(isSinging());
    EXPECT_EQ(notes[1].length, 1) << "two beats at most";
    EXPECT_EQ(recorded.volume, 1) << "both sing, as they do in the recording";
    game.Step(120);
    EXPECT_TRUE(isSinging());
    EXPECT_EQ(recorded.volume, 0);
    music->PauseMusic();
    game.Step(2);
    EXPECT_FALSE(isSinging());
}

TEST_F(Clock, HandsOutEveryNoteOnceInOrder) {
    SetNotes({{.start_time = 1}, {.start_time = 1}, {.start_time = 2}, {.start_time = 3}, {.start_time = 4}});
    EXPECT_THAT(Due(0.9f), IsEmpty());
    EXPECT_THAT(Due(1), ElementsAre(1, 1));
    music->SkipNoteToTime(2);
    EXPECT_THAT(Due(3.5f), ElementsAre(3));
    music->DebugSeekNoteToTime(1.5f);
    EXPECT_THAT(Due(9), ElementsAre(2, 3, 4)) << "they come again after a jump back";
    music->DebugSeekNoteToTime(3);
    EXPECT_THAT(Due(9), ElementsAre(4));
}

TEST_F(Clock, FindsNotesOfEachSide) {
    SetNotes({{.mustHitSection = true, .start_time = 1},
              {.mustHitSection = false, .start_time = 2},
              {.mustHitSection = true, .start_time = 3}});
    const auto start = [](const BoxBaseData* note) { return note ? note->start_time : 0; };
    EXPECT_EQ(start(music->GetNoteByTime(1, 0)), 2) << "later than that time";
    EXPECT_EQ(start(music->GetNoteByTime(1, 2)), 3);
    EXPECT_EQ(start(music->GetNoteByTime(2, 1)), 0);
    EXPECT_EQ(start(music->GetNextNoteSwap(0, 0)), 2);
    EXPECT_EQ(start(music->GetNextNoteSwap(1, 0)), 3);
    EXPECT_EQ(start(music->GetNextNoteSwap(2, 0)), 0);
}

TEST_F(Clock, TellsHowManyNotesAPoolNeeds) {
    using enum MusicController::NoteLength;
    SetNotes({{.start_time = 1},
              {.start_time = 1.1f},
              {.start_time = 1.2f},
              {.length = 2, .start_time = 5},
              {.length = 1, .start_time = 7.5f},
              {.note_tag = "star", .start_time = 8}});
    EXPECT_EQ(music->GetMaxNoteByTag("", Short, 1), 4);
    EXPECT_EQ(music->GetMaxNoteByTag("", Short, 0.15f), 3);
    EXPECT_EQ(music->GetMaxNoteByTag("", Long, 1), 3) << "counted from the end of a long note on";
    EXPECT_EQ(music->GetMaxNoteByTag("star", Any, 1), 2);
    EXPECT_EQ(music->GetMaxNoteByTag("bomb", Any, 1), 2);
}

TEST_F(Clock, FollowsTheVideoOfAStage) {
    MakeVideo(Files::DataFolder() + "/film.mkv", 25, false);
    auto& video = play->mapData->object().Add<VideoPlayer>();
    video.link = Files::DataFolder() + "/film.mkv";
    play->mapData->videoPlayer = video;
    play->mapData->musicInst = Silence(2);
    video.Play();  // with the stage
    music->Init(song, *play);
    music->LoadMusic(song);
    EXPECT_TRUE(dynamic_cast<MusicVideoPlayer*>(music->musicPlayer.Get()));
    EXPECT_FALSE(video.IsPlaying()) << "it waits for the music";
    game.Step(2);
    EXPECT_TRUE(music->CanStartGame());
    music->PlayMusic();
    EXPECT_TRUE(video.IsPlaying());
    game.Step(90);
    music->PauseMusic();
    music->PlayMusic();
    EXPECT_FALSE(video.IsPlaying()) << "it was shorter than the song";
}

// As when a download is missing.
TEST_F(Clock, LeadsHomeWhenThereIsNoMusic) {
    music->Init(song, *play);
    music->LoadMusic(song);
    EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "Home"; }));
    EXPECT_THAT(game.problems, testing::Contains(HasSubstr("SongAudioLoadError")).Times(1));
}

}  // namespace
