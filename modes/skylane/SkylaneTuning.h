#pragma once

#include "core/Game.h"

namespace game {

// How long a gap between two platforms must be for the road to change by so many lanes, in seconds.
struct VUDChangeLaneConfig {
    int exp_from = 0, exp_to = 0;  // for players whose experience is in this range, without its end
    float time_change_4_lane = 0, time_change_3_lane = 0, time_change_2_lane = 0, time_change_1_lane = 0;
};

struct SkylaneTuning {
    static constexpr VUDChangeLaneConfig laneChangeConfigs[] = {{0, 9999999, 0.8f, 0.6f, 0.15f, 0.1f}};
};

}  // namespace game
