/*
 * Adjusts the notes of a chart in place: their side, lane and tag, whether they are skipped, and
 * their drawing order. The functions work on lists sorted by time and pass results on through the
 * notes, so a note that MapNotes drops no longer counts in ThinChords or StackNotes.
 */
#include "battle/charts/NotePreparation.h"

#include <algorithm>
#include <deque>

#include "battle/charts/NoteMappingData.h"
#include "core/GameConstants.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"

namespace game {

void MoveUpperLanes(std::span<BoxBaseData> notes, const NoteMappingData& mapping) {
    for (BoxBaseData& note : notes) {
        const bool moves = note.mustHitSection ? mapping.isConvertBfToOpId4_7 : mapping.isConvertOpToBfId4_7;
        // The lane number stays, only the side changes. With both flags set, a second call would
        // move the notes back.
        if (moves && note.note_id >= 4 && note.note_id <= 7) note.mustHitSection = !note.mustHitSection;
    }
}

std::vector<BPMInfo> FindTempoSegments(std::span<const BoxBaseData> notes, int bpm) {
    std::vector<BPMInfo> segments;
    BPMInfo last(0, 0, 0, bpm);
    for (const BoxBaseData& note : notes) {
        // Zero or less means that the note carries no change of tempo.
        if (note.bpm <= 0) continue;
        // Each segment is worked out from the one before. The starting one is not returned, so a
        // chart without changes gives an empty list.
        segments.push_back(last = last.Next(note.start_time, note.bpm));
    }
    return segments;
}

void MapNotes(std::span<BoxBaseData> notes, std::span<const BoxBaseData> written, const NoteMappingData& mapping) {
    for (std::size_t i = 0; i < notes.size(); ++i) {
        if (notes[i].isGenerate) continue;
        // Needs the same order in both lists, and at least as many written notes. With rules 1 to
        // 2 and 2 to 3, a note written in lane 1 gets 2 however often this runs.
        const BoxBaseData& note = written[i];
        if (const auto* item = mapping.FindMappingItem(note.note_id, note.note_tag, note.mustHitSection)) {
            item->ApplyTo(notes[i]);
        }
    }
}

void ThinChords(std::span<BoxBaseData> notes, int bpm, bool isSwapped) {
    // Whole seconds: only at a tempo of 3 or less do notes of different times make a chord.
    const auto reach = static_cast<float>(bpm == 0 ? 0 : 60 / bpm / 16);
    std::deque<BoxBaseData*> chord;  // what can be played around the current note
    auto next = notes.begin();
    for (const BoxBaseData& note : notes) {
        // The window only moves forward, so each note enters the chord at most once.
        for (; next != notes.end() && next->start_time <= note.start_time + reach; ++next) {
            if (!next->isGenerate && !next->isSkip) chord.push_back(&*next);
        }
        while (!chord.empty() && chord.front()->start_time < note.start_time - reach) chord.pop_front();

        const bool isPlayers = note.mustHitSection != isSwapped;
        if (!isPlayers || note.isGenerate || chord.size() <= 2) continue;
        std::deque<BoxBaseData*> kept;
        // Sampling a deque keeps the order, and taking from the front by time relies on that. With
        // two left, later notes of the same chord draw again only if others join.
        std::ranges::sample(chord, std::back_inserter(kept), 2, Random::Generator());
        for (BoxBaseData* other : chord) other->isSkip = std::ranges::find(kept, other) == kept.end();
        chord = std::move(kept);
    }
}

void StackNotes(std::span<BoxBaseData> notes, float noteSpeed) {
    const BoxBaseData* later[2][4] = {};  // the last note seen, by side and lane
    for (std::size_t i = notes.size(); i-- > 1;) {
        BoxBaseData& note = notes[i];
        if (note.isSkip || note.note_id < 0) continue;
        // Lanes 0 and 4 share a place. A negative lane would fall outside the array, hence the
        // check before.
        const BoxBaseData*& above = later[note.mustHitSection][note.note_id % 4];
        const bool overlaps =
            above && above->start_time * noteSpeed - note.start_time * noteSpeed < GameConstants::NOTE_SIZE;
        // Walking backwards, three notes that overlap in a row get 0 for the latest, then 1, then
        // 2 for the earliest.
        note.offsetSortingOrder = overlaps ? above->offsetSortingOrder + 1 : 0;
        above = &note;
    }
}

}  // namespace game
