#pragma once

#include "core/Game.h"
#include "engine/base/Color.h"

namespace game {

// How long a gap between two platforms must be for the road to change by so many lanes, in seconds.
struct VUDChangeLaneConfig {
    int exp_from = 0, exp_to = 0;  // for players whose experience is in this range, without its end
    float time_change_4_lane = 0, time_change_3_lane = 0, time_change_2_lane = 0, time_change_1_lane = 0;
};

// One of the colours that the whole road can have.
struct GameColor : Color {
    GameColor Multiply(float factor) const { return {{r * factor, g * factor, b * factor, a}}; }
};

// Distances are in units of the world, times in seconds.
struct SkylaneTuning {
    static constexpr float BaseSpeed = 15;  // of the ball in a second, for a usual chart

    // How far beside the middle of a platform the ball may land.
    static constexpr float PerfectDistance = 0.6f, GoodDistance = 0.8f, CoolDistance = 1.2f;

    static constexpr float MinPlatformGap = 0.15f;  // a note that follows sooner gets no platform
    static constexpr float LongNoteSlice = 0.2f;    // from one platform of a long note to the next

    // A platform can move when it has so much time to itself. By how many percent that grows likelier each time.
    static constexpr float MovingMinGapBefore = 0.5f, MovingMinGapAfter = 0.5f;
    static constexpr int MovingChanceStep = 30;

    static constexpr VUDChangeLaneConfig laneChangeConfigs[] = {{0, 9999999, 0.8f, 0.6f, 0.15f, 0.1f}};
    static constexpr VUDChangeLaneConfig otherLaneChanges = {0, 0, 1.5f, 0.9f, 0.4f, 0.2f};  // for everybody else

    static constexpr GameColor themeColors[] = {{{0.12941177f, 0.43529412f, 0.41568628f}},
                                                {{0.3647059f, 0.13725491f, 0.87058824f}},
                                                {{0.015686275f, 0.2509804f, 1}},
                                                {{0.7019608f, 0.15294118f, 0.22352941f}}};
};

}  // namespace game
