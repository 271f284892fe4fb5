#include "modes/two/TwoPlayerMatch.h"

#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "core/GameConstants.h"
#include "engine/base/Format.h"

namespace game {

void PlayerPlayRecord::AddHit(int units, BonusTextState judgement) {
    hitCount += units;
    ++combo;
    int* const counts[] = {&perfectCount, &goodCount, &coolCount, &badCount};
    ++*counts[static_cast<std::size_t>(judgement)];
    AddPoints(PointsFor(judgement));
}

void PlayerPlayRecord::AddHold(int units, BonusTextState judgement) {
    hitCount += units;
    AddPoints(PointsFor(judgement) * std::max(units - 1, 0));
}

int PlayerPlayRecord::PointsFor(BonusTextState judgement) const {
    switch (judgement) {
        case BonusTextState::PERFECT:
            return GameController::SCORE_TOUCHED_PERFECT +
                   std::clamp(combo, 0, GameConstants::TWO_PLAYER_PERFECT_BONUS_MAX);
        case BonusTextState::GOOD:
            return GameController::SCORE_TOUCHED_GOOD;
        default:
            return GameController::SCORE_TOUCHED_COOL;
    }
}

void PlayerPlayRecord::AddPoints(int points) {
    exactScore += static_cast<double>(scoreRatio * static_cast<float>(points));
    score = static_cast<int>(std::nearbyint(exactScore));  // halves go to the even number
}

void PlayerPlayRecord::AddMiss() {
    ++missCount;
    --hitCount;
    combo = 0;
}

std::string PlayerPlayRecord::ToString() const {
    const float noteScore =
        static_cast<float>(GameConstants::TWO_PLAYER_GAUGE_TOTAL) / static_cast<float>(totalNoteUnits);
    return Format("miss: {0}, hit: {1}, perfect: {2}, total notes: {3}, note score: {4}", missCount, hitCount,
                  perfectCount, totalNoteUnits, noteScore);
}

MatchResult TwoPlayerMatch::DecideResult() const {
    if (firstPlayer.score == secondPlayer.score) return MatchResult::Draw;
    return firstPlayer.score > secondPlayer.score ? MatchResult::FirstPlayerWin : MatchResult::SecondPlayerWin;
}

}  // namespace game
