#include "modes/two/ChartSideStatistics.h"

#include <algorithm>
#include <cmath>

#include "battle/GameController.h"

namespace game {
namespace {

int UnitsOf(const BoxBaseData& note, float speed) {
    const float size = std::max(note.length * speed, GameConstants::NOTE_SIZE);
    return BoxBase::IsLongNote(size) ? Truncate<int>(std::ceil(size / GameConstants::NOTE_SIZE)) : 1;
}

float WithTwoDecimals(float number) { return std::round(number * 100) / 100; }

}  // namespace

ChartSideStatistics::ChartSideStatistics(const LevelData& chart, bool hasSidesSwapped) {
    const float speed = GameController::THIS ? GameController::THIS->boxSpeed : GameConstants::DEFAULT_NOTE_SPEED;
    for (const BoxBaseData& note : chart.boxes) {
        if (note.isSkip || note.note_id < 0) continue;  // nobody plays it
        (note.mustHitSection != hasSidesSwapped ? firstSideUnits : secondSideUnits) += UnitsOf(note, speed);
    }
    if (totalUnits() == 0) return;
    firstScoreRatio = WithTwoDecimals(static_cast<float>(secondSideUnits) * 2 / static_cast<float>(totalUnits()));
    secondScoreRatio = WithTwoDecimals(2 - firstScoreRatio);
}

}  // namespace game
