#pragma once

#include <string>

#include "battle/notes/BonusTextState.h"
#include "engine/draw/Sprite.h"

namespace game {

// How one of two players does.
struct PlayerPlayRecord {
    std::string shortName;  // "P1" for who sits at the lower edge of the screen, "P2" for the other one
    Shared<Sprite> icon;    // of the singer
    int totalNoteUnits = 0;
    float scoreRatio = 1;  // of all points: who has fewer notes gets more for each

    int score = 0;
    double exactScore = 0;  // what rounding takes from one hit, the next ones give back
    int combo = 0;          // hits since the last miss
    int perfectCount = 0, goodCount = 0, coolCount = 0, badCount = 0;  // hits
    int missCount = 0;                                                 // notes let pass, and taps beside them
    int hitCount = 0;                                                  // note units, less the misses

    void AddHit(int units, BonusTextState judgement);
    void AddHold(int units, BonusTextState judgement);  // of the last hit: the first unit is paid by that
    void AddMiss();                                     // costs the combo, but no points
    std::string ToString() const;                       // for the log

private:
    int PointsFor(BonusTextState judgement) const;
    void AddPoints(int points);
};

enum class MatchResult { Draw = 0, FirstPlayerWin = 1, SecondPlayerWin = 2 };

// Two people who play one song against each other. The first has the notes of its player, the second those of its
// opponent, wherever they sit.
class TwoPlayerMatch {
public:
    PlayerPlayRecord firstPlayer, secondPlayer;

    MatchResult DecideResult() const;  // more points win
    const PlayerPlayRecord& LowerPlayer() const { return secondPlayer.shortName == "P1" ? secondPlayer : firstPlayer; }
};

}  // namespace game
