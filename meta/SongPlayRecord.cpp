#include "meta/SongPlayRecord.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/objects/Describe.h"

namespace game {

void SongPlayRecord::AddPressedLane(int lane) {
    if (std::ranges::find(pressedLanes_, lane) == pressedLanes_.end()) pressedLanes_.push_back(lane);
}

std::string SongPlayRecord::ToString() const {
    const auto yes = [](bool value) { return value ? "True" : "False"; };
    return Format(
        "accuracy: {0}, miss {1}, rating {2}, date {3}, difficulty {4}, week {5}, game mode {6}, clear week {7}, "
        "song id {8}, pressed lane {9}, try week {10}",
        accuracy, missCount, topPercent, date.Text(), EnumName(difficulty), week, EnumName(gameMode()),
        yes(isClearWeek), songId, PressedLaneCount(), yes(isTryWeek));
}

}  // namespace game
