#pragma once

#include "engine/interface/Text.h"
#include "menus/challenges/ChallengeController.h"

namespace game {

// Tells why a challenge was over before its song: by then, the goal was out of reach.
class ChallengeBrokenGameResult : public Component {
public:
    Ref<Text> txtGoal;     // its name,
    Ref<Text> txtContent;  // and how the play stood against it
    Ref<Object> btnUnlockWithAds;
    Ref<ChallengeController> challengeController;

    void Show(Shared<BaseChallenge> challenge, Shared<ChallengeAchievement> goal,
              const BrokenChallengeCondition& broken);
    void OnUnlockByAdsButtonClicked();
    void OnClickBtnReplay();

private:
    Shared<BaseChallenge> challenge_;
    Shared<ChallengeAchievement> goal_;
};

}  // namespace game
