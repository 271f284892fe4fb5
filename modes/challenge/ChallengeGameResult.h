#pragma once

#include "menus/challenges/ChallengeController.h"
#include "menus/results/ZrbGameResult.h"

namespace game {

// Tells whether a song that was played to its end, or lost, has reached the goal of its challenge.
class ChallengeGameResult : public ZrbGameResult {
public:
    Ref<Text> txtGoal;     // its name, and what it asks for when txtResult has nothing to tell
    Ref<Object> songLost;  // says that this has decided, whatever else was reached
    Ref<ChallengeController> challengeController;

    void Show(Shared<BaseChallenge> challenge, Shared<ChallengeAchievement> goal,
              const Shared<FinishedGameActivity>& finished);
    void OnClickBtnNext() override { challengeController->Show(); }
    void OnClickBtnUnlockAndNext() override;

protected:
    void OnStart() override {}  // all is told at once
    Routine RevealResult() override { co_yield NextFrame{}; }
    void SetupButtons() override;

private:
    Shared<BaseChallenge> challenge_;
    Shared<ChallengeAchievement> goal_;
};

}  // namespace game
