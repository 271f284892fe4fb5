/*
 * Reads a chart whose notes lie in rows within segments, and appends them to one list in the order
 * of the text, without sorting. Names are translated to their full form before they are compared,
 * so both spellings can be mixed in one chart.
 */
#include "battle/charts/TrackChart.h"

#include <algorithm>

#include "engine/storage/Json.h"

namespace game {
namespace {

struct ShortName {
    std::string_view written, meant;
};
constexpr ShortName shortNames[] = {
    {"a1", "singer"},         {"b1", "start_time"}, {"c1", "min_length"}, {"d1", "max_length"}, {"e1", "num_note"},
    {"f1", "mustHitSection"}, {"g1", "track_1"},    {"h1", "note_id"},    {"i1", "sub_size_y"}, {"k1", "size_y"},
    {"l1", "extra_notes"},    {"n1", "length"},     {"o1", "notes"},      {"p1", "num"},        {"q1", "note_tag"},
};

// A name that is not in the table counts as full already and comes back unchanged. The result may
// point into the argument, so it must not outlive it.
std::string_view FullName(std::string_view name) {
    const auto* entry = std::ranges::find(shortNames, name, &ShortName::written);
    return entry == std::end(shortNames) ? name : entry->meant;
}

// Compares translated names one by one, so the first member in either spelling wins. If there is
// none, the plain access by full name decides what happens.
Json& Member(Json& object, std::string_view name) {
    for (Json& member : object) {
        if (FullName(member.Name()) == name) return member;
    }
    return object[name];
}

// Goes through what is there instead of asking for each name: unknown members are passed over, and
// missing ones leave the defaults of BoxBaseData.
BoxBaseData ReadNote(Json& written) {
    BoxBaseData note;
    for (Json& value : written) {
        const std::string_view name = FullName(value.Name());
        if (name == "note_id") note.note_id = value.Int();
        if (name == "mustHitSection") note.mustHitSection = value.Bool();
        if (name == "note_tag") note.note_tag = ReadNoteTag(value);
        if (name == "length") note.length = value.Float();
        if (name == "start_time") note.start_time = value.Float();
        if (name == "bpm") note.bpm = value.Int();
        if (name == "midi") note.midi = value.Int();
    }
    return note;
}

}  // namespace

Chart ReadTrackChart(std::string_view text) {
    Json json = Json::ParseObject(text);
    Chart chart;
    chart.minLength = Member(json, "min_length").Int();
    // Taken from the text, not counted from the notes that are read.
    chart.numNote = Member(json, "num_note").Int();
    // This name and the next have no short form, so they need no translation.
    chart.bpm = json["bpm"].Int();
    chart.offsetSpeed = json["speed_offset"].Float();
    for (Json& segment : Member(json, "track_1")) {
        for (Json& row : Member(segment, "notes")) {
            for (Json& note : row) chart.boxesOriginal.push_back(ReadNote(note));
        }
    }
    return chart;
}

}  // namespace game
