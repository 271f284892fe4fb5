#include "battle/rules/NoteTiming.h"

#include <algorithm>
#include <cmath>

#include "battle/notes/BoxBase.h"
#include "core/GameConstants.h"

namespace game::NoteTiming {
namespace {

// A note begins half a size before its head.
float Front() { return GameConstants::NOTE_SIZE / 2; }
float Behind(float length) { return std::max(Front(), length - Front()); }

}  // namespace

float TimeAtStart(float music, float preRoll, float travel) { return music - std::max(preRoll, 0.0f) + travel; }

float Delay(float milliseconds) {
    return GameConstants::NOTE_TIME_DELAY + GameConstants::MUSIC_START_DELAY + milliseconds / 1000;
}

float JudgeUnit(float speed, float usualSpeed) {
    return std::min(GameConstants::MAX_TOUCH_AREA_SCALE, speed / usualSpeed);
}

BonusTextState Judge(float distance, float judgeUnit) {
    const float off = std::abs(distance);
    return off <= PERFECT_WINDOW_RATIO * judgeUnit ? BonusTextState::PERFECT
           : off <= GOOD_WINDOW_RATIO * judgeUnit  ? BonusTextState::GOOD
           : off <= COOL_WINDOW_RATIO * judgeUnit  ? BonusTextState::COOL
                                                   : BonusTextState::BAD;
}

bool IsOnLine(float distance, float length) { return distance <= Front() && distance >= -Behind(length); }

bool IsNearLine(float distance, float length, float judgeUnit) {
    const float range = GameConstants::NOTE_TOUCH_RANGE * judgeUnit;
    const float rangeBehind = BoxBase::IsLongNote(length) ? 0 : range;
    return distance <= range && distance >= -Behind(length) - rangeBehind;
}

bool IsMissed(float distance, float length, float judgeUnit) {
    return distance + Behind(length) + GameConstants::NOTE_TOUCH_RANGE * judgeUnit < 0;
}

}  // namespace game::NoteTiming
