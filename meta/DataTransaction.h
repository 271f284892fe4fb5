#pragma once

#include "core/Singleton.h"
#include "engine/animation/AnimatorController.h"
#include "engine/draw/Sprite.h"
#include "meta/GameActivities.h"

namespace game {

class ChallengeAchievement;
class TwoPlayerMatch;

enum class PlayResult { WIN = 0, LOSE = 1, CHALLENGE_BROKEN = 2 };

// How the last play went, for the result screens. The controller of the play fills it in before its scene is left.
class DataTransaction : public Singleton<DataTransaction> {
public:
    PlayResult gameResult = PlayResult::LOSE;
    bool IsWin() const { return gameResult == PlayResult::WIN; }

    float gameAccuracy = 0;
    int topPercent = 0;
    int perfectCount = 0;
    int goodCount = 0;
    int coolCount = 0;
    int badCount = 0;
    int missCount = 0;
    Shared<SongPlayRecord> matchRecorder;
    int coinBonus = 0, weekCoinBonus = 0;                   // paid for the play, and for the week that it has completed
    Shared<AnimatorController> playerMoves, opponentMoves;  // of those who sang, for screens that show them again

    // --- Of challenges
    Shared<BaseChallenge> PlayingChallenge;                    // the one that is played, or was the last
    Shared<ChallengeAchievement> PlayingChallengeAchievement;  // its goal
    float VerticalMapScrollValue = 0;                          // how the player left the map
    bool IsWayOnKnown = false;  // beyond it: it was passed before, or the map has shown what it opens
    Shared<BrokenChallengeCondition> onBrokeChallengeContext;
    Shared<FinishedGameActivity> onFinishedSongActivity;

    // --- Of other modes
    Shared<TwoPlayerMatch> twoBopsterGamePlay;
    int totalDisk = 0;                      // dishes that were eaten in the food mode,
    std::vector<Shared<Sprite>> eatenFood;  // and what was on them
};

}  // namespace game
