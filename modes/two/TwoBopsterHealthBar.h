#pragma once

#include "battle/hud/HealthBar.h"

namespace game {

struct ChartSideStatistics;
class TwoPlayerMatch;

// Where two people play, nobody has health: the bar shows who leads, and by how much. It lies between them, and turns
// so that what belongs to the first player is on that player's side. Its scene is made for a first player who sits at
// the upper edge, with the texts turned towards their readers.
class TwoBopsterHealthBar : public HealthBar {
public:
    Ref<Text> txtPlayerHealth, txtOpponentHealth;          // the scores of the first and the second player
    Ref<Text> txtPlayerScoreRatio, txtOpponentScoreRatio;  // what multiplies them
    Ref<Object> playerCrown, opponentCrown;                // for who leads

    void UpdateBar(const TwoPlayerMatch& match);
    void UpdateScoreRatioText(float first, float second);

    // What changes the health elsewhere has no effect.
    void Increase(int) override {}
    void Decrease(float, int) override {}
    void UpdateBar(bool) override {}

protected:
    void OnStart() override;

private:
    void UpdateHealthText(int first, int second);
    void UpdateIcons(float firstShare);
};

}  // namespace game
