#include "battle/rules/SpawnRules.h"

#include <algorithm>

#include "core/GameConstants.h"

namespace game {

int SpawnRules::LaneOf(int noteId) { return std::max(noteId % 4, 0); }

SpawnRules::Verdict SpawnRules::Judge(const BoxBaseData& note, bool isLong, bool isSpecial, const Wishes& wishes) {
    if (!note.mustHitSection) {
        const bool hasRoom = !last_ || note.start_time - last_->end > GameConstants::OPPONENT_NOTE_MIN_GAP;
        return {.isShown = wishes.isForTwo || (wishes.showsOpponent && hasRoom)};
    }
    if (IsTooClose(note, isSpecial, wishes)) return {.isDropped = true};

    std::optional<Last>& lane = lanes_[LaneOf(note.note_id)];
    const bool endsLast = lane && lane->isLong && isLong && note.start_time < lane->end;
    last_ = lane = Last{note.start_time, note.end_time(), isLong};
    if (isSpecial) lastSpecial_[note.note_tag] = note.start_time;
    return {.isShown = true, .endsLast = endsLast};
}

bool SpawnRules::IsTooClose(const BoxBaseData& note, bool isSpecial, const Wishes& wishes) const {
    const std::optional<Last>& lane = lanes_[LaneOf(note.note_id)];
    if (lane && lane->start == note.start_time) return true;
    if (isSpecial) {
        const auto last = lastSpecial_.find(note.note_tag);
        return last != lastSpecial_.end() && note.start_time - last->second < wishes.minTimeBetweenTwoSpecialNote;
    }
    const bool isWithinLast = lane && note.end_time() < lane->end;
    const bool isSameTap = lane && note.start_time - lane->start <= GameConstants::SAME_LANE_NOTE_GAP;
    return isWithinLast || isSameTap || (last_ && note.start_time - last_->start < wishes.minTimeBetweenTwoNote);
}

}  // namespace game
