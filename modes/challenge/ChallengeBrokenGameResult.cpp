#include "modes/challenge/ChallengeBrokenGameResult.h"

#include "content/ActiveBoosts.h"
#include "engine/objects/Describe.h"
#include "menus/results/GameResultSceneController.h"
#include "modes/challenge/AdvertPass.h"

namespace game {

void ChallengeBrokenGameResult::Show(Shared<BaseChallenge> challenge, Shared<ChallengeAchievement> goal,
                                     const BrokenChallengeCondition& broken) {
    challenge_ = std::move(challenge);
    goal_ = std::move(goal);
    txtGoal->text = goal_->Title();
    txtContent->text = goal_->GetLiveStatusText(*broken.matchRecorder);
    btnUnlockWithAds->SetActive(IsAdvertPassOffered(*challenge_));
    object().SetActive(true);
    ActiveBoosts::ResetAll();
}

void ChallengeBrokenGameResult::OnUnlockByAdsButtonClicked() { PassForAdvert(challenge_, goal_, challengeController); }
void ChallengeBrokenGameResult::OnClickBtnReplay() { GameResultSceneController::ins->OnBtnReplayClick(); }

DESCRIBE(ChallengeBrokenGameResult, BASE(Component) FIELDS(txtGoal, txtContent, btnUnlockWithAds, challengeController)
                                        HANDLERS(OnUnlockByAdsButtonClicked, OnClickBtnReplay))

}  // namespace game
