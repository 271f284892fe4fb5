/*
 * Turns a chart written in sections into one flat list of notes in seconds. The text is parsed
 * once and used twice: as records for the settings of song and sections, and as raw JSON for the
 * notes, which are then joined by section index. What belongs to a section, its side and tempo, is
 * copied into its notes.
 */
#include "battle/charts/SectionChart.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "core/GameConstants.h"
#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "engine/storage/Json.h"
#include "engine/storage/JsonRecord.h"

namespace game {
namespace {

constexpr int noTempo = -1;

float Seconds(Json& milliseconds) { return static_cast<float>(milliseconds.Number() / 1000); }

BoxBaseData ReadNote(Json& written, const Note& section) {
    BoxBaseData note;
    note.start_time = Seconds(written[0]);
    note.note_id = written[1].Int();
    note.length = Seconds(written[2]);
    note.note_tag = ReadNoteTag(written[3]);
    // Without a key of its own, a note takes its lane number as midi.
    note.midi = written.Size() > 4 ? written[4].Int() : note.note_id;
    note.mustHitSection = section.mustHitSection;
    note.gfSection = section.gfSection && note.note_id < 4;
    return note;
}

// The first note at or after a change of tempo carries it.
std::vector<BoxBaseData> ReadNotes(Json& sections, const std::vector<Note>& records) {
    // Both lists are walked with the same index below, so they must be equally long.
    if (sections.Size() != records.size()) throw std::runtime_error("Its sections are no array");
    std::size_t count = 0;  // growing the list would take longer than reading it
    for (Json& section : sections) count += section["sectionNotes"].Size();
    std::vector<BoxBaseData> notes;
    notes.reserve(count);
    int tempo = noTempo;
    for (std::size_t i = 0; i < records.size(); ++i) {
        // Waits through sections without notes. A later change replaces a waiting one, and one
        // after the last note is lost.
        if (records[i].changeBPM) tempo = records[i].bpm;
        for (Json& written : sections[i]["sectionNotes"]) {
            notes.push_back(ReadNote(written, records[i]));
            // Hands the tempo to one note and resets it, so the next notes carry -1, which
            // FindTempoSegments passes over.
            notes.back().bpm = std::exchange(tempo, noTempo);
        }
    }
    return notes;
}

}  // namespace

Chart ReadSectionChart(std::string_view text) {
    Json json = Json::ParseObject(text);
    Chart chart;
    // A reference into the chart's own level, so the edits to the names below stay in the result.
    Level& song = chart.level.emplace(FromJson<LevelSong>(json)).song;
    chart.bpm = Truncate<int>(song.bpm);
    // Relative to speed 1: a speed of 1.2 adds a fifth of the default note speed, one below 1
    // gives a negative offset.
    chart.offsetSpeed = (song.speed - 1) * GameConstants::DEFAULT_NOTE_SPEED;
    chart.boxesOriginal = ReadNotes(json["song"]["notes"], song.notes);
    chart.numNote = static_cast<int>(chart.boxesOriginal.size());

    if (song.gfVersion.empty()) song.gfVersion = song.gf;
    std::ranges::replace(song.song, ' ', '-');
    song.song = LowerCase(song.song);
    return chart;
}

}  // namespace game
