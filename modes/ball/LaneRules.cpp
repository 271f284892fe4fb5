#include "modes/ball/LaneRules.h"

#include <algorithm>

namespace game {
namespace {

int StepAfter(float gap, const VUDChangeLaneConfig& config, bool isFar) {
    if (gap >= config.time_change_4_lane) return isFar ? 4 : 3;
    if (gap >= config.time_change_3_lane) return isFar ? 3 : 2;
    return gap >= config.time_change_2_lane ? 2 : 1;
}

}  // namespace

const VUDChangeLaneConfig& LaneRules::ConfigFor(int experience) {
    const auto* found = std::ranges::find_if(SkylaneTuning::laneChangeConfigs, [=](const VUDChangeLaneConfig& config) {
        return config.exp_from <= experience && experience < config.exp_to;
    });
    return found == std::end(SkylaneTuning::laneChangeConfigs) ? SkylaneTuning::otherLaneChanges : *found;
}

int LaneRules::NextLane(int lane, int lastDirection, int direction, float gap, const VUDChangeLaneConfig& config,
                        bool isFar) {
    const bool isDownOrUp = lastDirection + direction == 3 && lastDirection >= 1 && direction >= 1;
    if (lastDirection == direction || isDownOrUp) return lane;
    const int step = StepAfter(gap, config, isFar);
    return std::clamp(direction < lastDirection ? lane - step : lane + step, 0, count - 1);
}

}  // namespace game
