#include "battle/music/MusicController.h"

#include "battle/music/MusicVideoPlayer.h"
#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "tests/battle/Play.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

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

// As when a download is missing.
TEST_F(Clock, LeadsHomeWhenThereIsNoMusic) {
    music->Init(song, *play);
    music->LoadMusic(song);
    EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "Home"; }));
    EXPECT_THAT(game.problems, testing::Contains(HasSubstr("SongAudioLoadError")).Times(1));
}

}  // namespace
