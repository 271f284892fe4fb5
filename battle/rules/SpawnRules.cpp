#include "battle/rules/SpawnRules.h"

#include <algorithm>

#include "core/GameConstants.h"

namespace game {

int SpawnRules::LaneOf(int noteId) { return std::max(noteId % 4, 0); }

SpawnRules::Verdict SpawnRules::Judge(const BoxBaseData& note, bool isLong, bool isSpecial, const Wishes& wishes) {
    if (!note.mustHitSection && !wishes.isForTwo) {
        const auto& last = player_.last;
        const bool hasRoom = !last || note.start_time - last->end > GameConstants::OPPONENT_NOTE_MIN_GAP;
        return {.isShown = wishes.showsOpponent && hasRoom};
    }
    Hands& hands = note.mustHitSection ? player_ : second_;
    if (hands.HaveNoTimeFor(note, isSpecial, wishes)) return {.isDropped = true};

    std::optional<Last>& lane = hands.lanes[LaneOf(note.note_id)];
    const bool endsLast = lane && lane->isLong && isLong && note.start_time < lane->end;
    hands.last = lane = Last{note.start_time, note.end_time(), isLong};
    if (isSpecial) hands.lastSpecial[note.note_tag] = note.start_time;
    return {.isShown = true, .endsLast = endsLast};
}

bool SpawnRules::Hands::HaveNoTimeFor(const BoxBaseData& note, bool isSpecial, const Wishes& wishes) const {
    const std::optional<Last>& lane = lanes[LaneOf(note.note_id)];
    if (lane && lane->start == note.start_time) return true;
    if (isSpecial) {
        const auto before = lastSpecial.find(note.note_tag);
        return before != lastSpecial.end() && note.start_time - before->second < wishes.minTimeBetweenTwoSpecialNote;
    }
    const bool isWithinLast = lane && note.end_time() < lane->end;
    const bool isSameTap = lane && note.start_time - lane->start <= GameConstants::SAME_LANE_NOTE_GAP;
    return isWithinLast || isSameTap || (last && note.start_time - last->start < wishes.minTimeBetweenTwoNote);
}

}  // namespace game
