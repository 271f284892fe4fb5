#include "modes/challenge/ChallengeGameResultController.h"

#include "engine/objects/Describe.h"
#include "meta/DataTransaction.h"

namespace game {

void ChallengeGameResultController::ShowGameResult() {
    const DataTransaction& play = DataTransaction::Instance();
    if (!play.PlayingChallenge || !play.PlayingChallengeAchievement) return OnBtnHomeClick();  // it was opened alone
    if (play.gameResult == PlayResult::CHALLENGE_BROKEN) {
        challengeBrokenGameResult->Show(play.PlayingChallenge, play.PlayingChallengeAchievement,
                                        *play.onBrokeChallengeContext);
    } else {
        challengeGameResult->Show(play.PlayingChallenge, play.PlayingChallengeAchievement, play.onFinishedSongActivity);
    }
}

DESCRIBE(ChallengeGameResultController,
         BASE(GameResultSceneController) FIELDS(challengeGameResult, challengeBrokenGameResult))

}  // namespace game
