#pragma once

#include "menus/results/GameResultSceneController.h"
#include "modes/challenge/ChallengeBrokenGameResult.h"
#include "modes/challenge/ChallengeGameResult.h"

namespace game {

// The scene after a challenge. What goals get to know of the play, they have heard at its end.
class ChallengeGameResultController : public GameResultSceneController {
public:
    Ref<ChallengeGameResult> challengeGameResult;
    Ref<ChallengeBrokenGameResult> challengeBrokenGameResult;

    void ShowGameResult() override;
};

}  // namespace game
