#include "battle/charts/LevelData.h"

#include <gmock/gmock.h>

#include "battle/charts/NoteMappingData.h"
#include "battle/stage/MapData.h"
#include "content/LevelController.h"
#include "core/settings/SettingController.h"
#include "engine/storage/Files.h"
#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A chart that is known by its tempo.
std::string ChartWithTempo(int tempo) { return Format(R"({"bpm": {0}, "track_1": [{"notes": [[{}]]}]})", tempo); }

Shared<TextAsset> Asset(const std::string& text) {
    const auto asset = std::make_shared<TextAsset>();
    asset->text = text;
    asset->name = "asset";
    return asset;
}

const World::Files charts = {{"Level/song.txt", ChartWithTempo(1)},
                             {"Level/song-hard.txt", ChartWithTempo(2)},
                             {"Level/tutorial.txt", ChartWithTempo(3)},
                             {"LevelCharacterTest/tested.txt", ChartWithTempo(4)},
                             {"secret.txt", ChartWithTempo(5)}};

int TempoOf(const std::string& chartName, Ref<MapData> stage = {}) {
    LevelData chart;
    chart.Init("id", chartName, stage);
    EXPECT_EQ(chart.boxes.size(), chart.bpm > 0 ? 1u : 0u);
    return chart.bpm;
}

TEST(LevelData, ABrokenChartGivesWayToTheNextSource) {
    Game game(charts);
    auto& selection = Object::Create("Selection").Add<LevelController>();
    auto& stage = Object::Create("Stage").Add<MapData>();
    const std::string download = Files::Path(Files::DownloadFolder(), "song.json");

    EXPECT_EQ(TempoOf("song"), 1);
    Files::Write(download, ChartWithTempo(10));
    EXPECT_EQ(TempoOf("song"), 10) << "what was downloaded is newer";
    stage.noteDatas = {Asset(ChartWithTempo(20)), Asset(ChartWithTempo(21))};
    EXPECT_EQ(TempoOf("song", stage), 21);
    selection.gameDifficultMode = DifficultMode::hell;
    EXPECT_EQ(TempoOf("song", stage), 21) << "the hardest there is";
    selection.gameDifficultMode = DifficultMode::easy;
    EXPECT_EQ(TempoOf("song", stage), 20);
    EXPECT_THAT(game.problems, IsEmpty());

    stage.noteDatas[0] = Asset(ChartWithTempo(20).substr(0, 30));
    EXPECT_EQ(TempoOf("song", stage), 10);
    EXPECT_THAT(std::exchange(game.problems, {}), ElementsAre(HasSubstr("The chart asset is broken")));
    Files::Write(download, "<html><style>p {color: red}</style>Please log in</html>");
    EXPECT_EQ(TempoOf("song", stage), 1);
    EXPECT_THAT(std::exchange(game.problems, {}), ElementsAre(HasSubstr("asset"), HasSubstr("song.json")));
}

TEST(LevelData, WithoutAChartTheTutorialIsPlayed) {
    Game game(charts);
    auto& selection = Object::Create("Selection").Add<LevelController>();
    for (const char* name : {"missing", "../secret", "", "/song"}) {
        EXPECT_EQ(TempoOf(name), 3) << name;
        EXPECT_THAT(std::exchange(game.problems, {}),
                    ElementsAre(HasSubstr(std::string("Khong tim thay Level ") + name)));
    }
    selection.gameMode = GameMode::CharacterTest;
    EXPECT_EQ(TempoOf("tested"), 4);
    EXPECT_EQ(TempoOf("song"), 3) << "this mode has charts of its own";
    selection.gameMode = GameMode::CharacterTestV2;
    EXPECT_EQ(TempoOf("song"), 1);
}

TEST(LevelData, EveryInitStartsAfresh) {
    Game game;
    LevelData chart;
    chart.Init(Asset(R"({"song": {"bpm": 100, "notes": [{"changeBPM": true, "bpm": 150, "sectionNotes":
        [[2000, 1, 0, "", 60], [1000, 0, 0, "", 65]]}]}})"));
    EXPECT_THAT(chart.listBPMChanged, ElementsAre(testing::Field(&BPMInfo::toBpm, 150)));
    EXPECT_EQ(chart.boxes[0].start_time, 1) << "in the order of time";
    EXPECT_EQ(chart.GetNextNote(1.5f).size(), 1u);
    chart.CaculateMidi();
    EXPECT_EQ(chart.averageOpMidi, 62);
    EXPECT_EQ(chart.averageBfMidi, 0);
    EXPECT_EQ(chart.boxes[0].note_id, 1);

    chart.Init(Asset(ChartWithTempo(120)));
    EXPECT_FALSE(chart.level);
    EXPECT_THAT(chart.listBPMChanged, IsEmpty());
    EXPECT_EQ(chart.averageOpMidi, 0);
    EXPECT_EQ(chart.opMidiCount, 0);
    EXPECT_EQ(chart.lastNoteIndex, -1);
    EXPECT_EQ(chart.TimePerBeat(), 0.5f);
    EXPECT_THAT(game.problems, IsEmpty());

    chart.Init(Asset(R"({"bpm": 90, "track_1": [{"notes": [[{}], [5]]}]})"));
    EXPECT_THAT(chart.boxes, IsEmpty()) << "half a chart is none";
    EXPECT_EQ(chart.bpm, 0);
    EXPECT_EQ(game.problems.size(), 1u);
}

TEST(LevelData, NotesAreHandedOutOnceWhenTheyAreDue) {
    Game game;
    LevelData voices;
    voices.Init(Asset(R"({"track_1": [{"notes": [[{"start_time": 1}, {"start_time": 1}, {"start_time": 2},
        {"start_time": 3}, {"start_time": 4}]]}]})"));
    EXPECT_THAT(voices.GetNextNote(0.5f), IsEmpty());
    EXPECT_EQ(voices.lastNoteIndex, -1);
    voices.boxes[1].isSkip = true;
    EXPECT_THAT(voices.GetNextNote(1), ElementsAre(&voices.boxes[0], &voices.boxes[1]))
        << "what is too much to press is still sung";
    EXPECT_THAT(voices.GetNextNote(1), IsEmpty());
    voices.boxes[2].isGenerate = true;
    EXPECT_THAT(voices.GetNextNote(2), IsEmpty());
    EXPECT_THAT(voices.GetNextNote(9), ElementsAre(&voices.boxes[3], &voices.boxes[4]));
    EXPECT_THAT(voices.GetNextNote(9), IsEmpty());
}

// The stage takes notes of the upper lanes to the other side, drops those with a tag, and adds a mapping later.
TEST(LevelData, AStageChangesTheChartAlsoInTheMiddleOfAPlay) {
    Game game;
    auto& stage = Object::Create("Stage").Add<MapData>();
    stage.noteMappingData = std::make_shared<NoteMappingData>();
    stage.noteMappingData->isConvertBfToOpId4_7 = true;
    stage.noteMappingData->list = {{.id = NoteMappingData::ID_FOR_ALL_NOTE, .tag = "drop", .mappingNoteType = -1}};
    stage.noteDatas = {Asset(R"({"song": {"notes": [{"mustHitSection": true, "sectionNotes":
        [[1000, 5, 0], [2000, 1, 0, "drop"], [3000, 1, 0], [4000, 1, 0]]}]}})")};
    LevelData chart;
    chart.Init("id", "song", stage);
    EXPECT_FALSE(chart.boxes[0].mustHitSection);
    EXPECT_TRUE(chart.boxes[1].isSkip);

    chart.boxes[2].isGenerate = true;
    stage.noteMappingData->listRuntime = {{.id = 1, .mappingId = 7}};
    chart.ProcessData();
    EXPECT_EQ(chart.boxes[2].note_id, 1) << "it is on the screen already";
    EXPECT_EQ(chart.boxes[3].note_id, 7);
    EXPECT_EQ(chart.boxesOriginal[3].note_id, 1);
}

TEST(LevelData, EasySongsHaveNoLargeChords) {
    Game game;
    auto& selection = Object::Create("Selection").Add<LevelController>();
    const auto playable = [&](bool isCombining, DifficultMode difficulty) {
        SettingController::SetCombineNote(isCombining);
        selection.gameDifficultMode = difficulty;
        LevelData chart;
        chart.Init(Asset(R"({"song": {"bpm": 120, "notes": [{"mustHitSection": true, "sectionNotes":
            [[1000, 0, 0], [1000, 1, 0], [1000, 2, 0], [1000, 3, 0]]}]}})"));
        return std::ranges::count(chart.boxes, false, &BoxBaseData::isSkip);
    };
    EXPECT_EQ(playable(true, DifficultMode::easy), 2);
    EXPECT_EQ(playable(true, DifficultMode::normal), 2);
    EXPECT_EQ(playable(true, DifficultMode::hard), 4);
    EXPECT_EQ(playable(false, DifficultMode::easy), 4);
}

TEST(LevelData, VoicesAreMatchedWithinTheStagesBeats) {
    Game game;
    auto& stage = Object::Create("Stage").Add<MapData>();
    stage.voiceBpmDeltaBefore = 1;
    stage.voiceBpmDeltaAfter = 2;
    LevelData chart, voices;
    chart.Init(Asset(R"({"song": {"bpm": 120, "notes": [{"mustHitSection": true, "sectionNotes": [[10000, 0, 0]]},
        {"sectionNotes": [[20000, 0, 0]]}]}})"));
    voices.Init(Asset(R"({"song": {"notes": [{"sectionNotes": [[9600, 0, 0, "", 60], [10900, 0, 0, "", 62],
        [12000, 0, 0, "", 65], [20000, 0, 0, "", 70]]}]}})"));
    voices.PrepareVoiceData(chart, stage);
    EXPECT_EQ(voices.averageBfMidi, 62);
    EXPECT_EQ(voices.bfMidiCount, 3);
    EXPECT_EQ(voices.averageOpMidi, 70);
}

}  // namespace
