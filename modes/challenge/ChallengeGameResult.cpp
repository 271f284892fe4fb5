#include "modes/challenge/ChallengeGameResult.h"

#include "engine/objects/Describe.h"
#include "meta/DataTransaction.h"
#include "modes/challenge/AdvertPass.h"

namespace game {

void ChallengeGameResult::Show(Shared<BaseChallenge> challenge, Shared<ChallengeAchievement> goal,
                               const Shared<FinishedGameActivity>& finished) {
    challenge_ = std::move(challenge);
    goal_ = std::move(goal);
    DataTransaction& play = DataTransaction::Instance();
    songLost->SetActive(!play.IsWin());
    const bool isReached = play.IsWin() && finished && goal_->Evaluate(*finished);
    play.gameResult = isReached ? PlayResult::WIN : PlayResult::LOSE;
    ShowOutcome(isReached);
    txtGoal->text = goal_->Title();
    txtResult->text = finished ? goal_->GetResultText(MatchCondition(finished->matchRecorder)) : "";
    if (txtResult->text.empty()) {
        txtResult->object().SetActive(false);
        txtGoal->text += "\n" + goal_->Description();
    }
    if (coinRewardInfo) coinRewardInfo->SetInfo(play.coinBonus);
    SetupButtons();
    object().SetActive(true);
}

void ChallengeGameResult::SetupButtons() {
    const bool isReached = DataTransaction::Instance().IsWin();
    btnHome->SetActive(true);
    btnNext->SetActive(isReached);
    btnReplay->SetActive(!isReached);
    btnUnlockAndNext->SetActive(IsAdvertPassOffered(*challenge_));
}

void ChallengeGameResult::OnClickBtnUnlockAndNext() { PassForAdvert(challenge_, goal_, challengeController); }

DESCRIBE(ChallengeGameResult, BASE(ZrbGameResult) FIELDS(txtGoal, songLost, challengeController))

}  // namespace game
