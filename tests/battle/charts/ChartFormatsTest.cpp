#include <gmock/gmock.h>

#include "battle/charts/SectionChart.h"
#include "battle/charts/TrackChart.h"
#include "engine/base/Format.h"

using namespace game;
using testing::ElementsAre;

namespace {

// "player 0 at 1.5 for 0.25, tag hurt, tempo 140, key 62"
std::string Told(const BoxBaseData& note) {
    std::string text = note.gfSection ? "gf " : "";
    text += Format("{0} {1} at {2}", note.mustHitSection ? "player" : "opponent", note.note_id, note.start_time);
    if (note.length != 0) text += Format(" for {0}", note.length);
    if (!note.note_tag.empty()) text += ", tag " + note.note_tag;
    if (note.bpm != -1) text += Format(", tempo {0}", note.bpm);
    if (note.midi != 0) text += Format(", key {0}", note.midi);
    return text;
}

std::vector<std::string> Told(const Chart& chart) {
    std::vector<std::string> notes;
    for (const BoxBaseData& note : chart.boxesOriginal) notes.push_back(Told(note));
    return notes;
}

TEST(TrackChart, ReadsEveryFieldUnderBothOfItsNames) {
    const std::string_view texts[] = {
        R"({"singer": "x", "min_length": 3, "num_note": 7, "bpm": 120, "speed_offset": -0.5, "track_1": [
            {"start_time": 9, "notes": [[{"note_id": 5, "start_time": 2.5, "length": 0.75, "mustHitSection": true,
                                          "note_tag": "note1", "bpm": 140, "midi": 62, "notes": [{"note_id": 1}]}]]},
            {"notes": {"b": {"z": {"note_id": 3}, "a": {"start_time": 1}}}}]})",
        R"({"a1": "x", "c1": 3, "e1": 7, "bpm": 120, "speed_offset": -0.5, "g1": [
            {"b1": 9, "o1": [[{"h1": 5, "b1": 2.5, "n1": 0.75, "f1": true, "q1": "note1", "bpm": 140, "midi": 62}]]},
            {"o1": {"b": {"z": {"h1": 3}, "a": {"b1": 1}}}}]})",
    };
    for (const std::string_view text : texts) {
        const Chart chart = ReadTrackChart(text);
        EXPECT_EQ(chart.minLength, 3);
        EXPECT_EQ(chart.numNote, 7) << "as it is written";
        EXPECT_EQ(chart.bpm, 120);
        EXPECT_EQ(chart.offsetSpeed, -0.5f);
        EXPECT_FALSE(chart.level);
        EXPECT_THAT(Told(chart), ElementsAre("player 5 at 2.5 for 0.75, tag note1, tempo 140, key 62",
                                             "opponent 3 at 0", "opponent 0 at 1"));
    }
}

TEST(SectionChart, ReadsNotesWithWhatTheirSectionSays) {
    const Chart chart = ReadSectionChart(R"({"song": {"song": "My Song Name", "bpm": 120.9, "speed": 2, "gf": "Mika",
        "needsVoices": true, "validScore": 1, "notes": [
            {"mustHitSection": true, "sectionBeats": 4.5, "sectionNotes": [[2500, 5, 0], [1000, 1, 250.0, "Hey", 62]]},
            {"changeBPM": true, "bpm": 150, "sectionNotes": []},
            {"changeBPM": true, "bpm": 180.7, "gfSection": true,
             "sectionNotes": [[3000, "3", 0, null, 0], [3000, 4, 0, 7], [4000, -1, 0, {"a": ["b"]}]]},
            {"changeBPM": true, "bpm": 90}]}})");
    EXPECT_EQ(chart.bpm, 120);
    EXPECT_EQ(chart.offsetSpeed, 6.25f);
    EXPECT_EQ(chart.numNote, 5);
    EXPECT_THAT(Told(chart), ElementsAre("player 5 at 2.5, key 5", "player 1 at 1 for 0.25, tag Hey, key 62",
                                         "gf opponent 3 at 3, tempo 180", "opponent 4 at 3, tag 7, key 4",
                                         "gf opponent -1 at 4, tag {a:[b]}, key -1"));
    const Level& song = chart.level->song;
    EXPECT_EQ(song.song, "my-song-name");
    EXPECT_EQ(song.gfVersion, "Mika");
    EXPECT_EQ(song.needsVoices, "True") << "other kinds of values are taken as texts";
    EXPECT_EQ(song.validScore, "1");
    EXPECT_EQ(song.notes[0].sectionBeats, 4);
}

TEST(ChartFormats, WhatIsMissingReadsAsNothing) {
    EXPECT_THAT(Told(ReadTrackChart("{}")), ElementsAre());
    EXPECT_THAT(Told(ReadTrackChart(R"({"track_1": [{"notes": [[{}]]}, {}]})")), ElementsAre("opponent 0 at 0"));
    EXPECT_THAT(Told(ReadSectionChart("{}")), ElementsAre());
    const Chart chart = ReadSectionChart(R"({"song": {"notes": [{"sectionNotes": [[]]}]}})");
    EXPECT_THAT(Told(chart), ElementsAre("opponent 0 at 0"));
    EXPECT_EQ(chart.offsetSpeed, -6.25f);
}

TEST(ChartFormats, BrokenTextsAreRefused) {
    const std::string deep(1000, '[');
    const std::vector<std::string> trackCharts = {
        "",
        "null",
        "[]",
        "<html>Please log in</html>",
        R"({"track_1": [{"notes": [[{"note_id": 1, "start_time": 1}])",
        R"({"track_1": 5})",
        R"({"track_1": [{"notes": [["x"]]}]})",
        R"({"track_1": )" + deep,
    };
    for (const std::string& text : trackCharts) EXPECT_ANY_THROW(ReadTrackChart(text)) << text.substr(0, 80);
    const std::vector<std::string> sectionCharts = {
        "",
        "\"sectionNotes\"",
        R"({"song": {"notes": [{"sectionNotes": [[1, 2, 3]]}]})",
        R"({"song": []})",
        R"({"song": {"notes": "sectionNotes"}})",
        R"({"song": {"notes": {"a": {"sectionNotes": []}}}})",
        R"({"song": {"notes": [{"sectionNotes": [5]}]}})",
        R"({"song": {"notes": [{"sectionNotes": )" + deep,
    };
    for (const std::string& text : sectionCharts) EXPECT_ANY_THROW(ReadSectionChart(text)) << text.substr(0, 80);
}

}  // namespace
