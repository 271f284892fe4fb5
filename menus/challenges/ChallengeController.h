#pragma once

#include <vector>

#include "common/SceneController.h"
#include "engine/interface/ScrollArea.h"
#include "engine/tween/Tween.h"
#include "menus/challenges/ChallengeItemController.h"

namespace game {

// The map of challenges: a tree that grows downwards. Building it finds out which challenges are open. It is a panel of
// the mode selection and of the result of a challenge.
class ChallengeController : public SceneController {
public:
    Shared<ChallengeRoadMap> challengeRoadMap;

    void Show();  // as things stand now
    void Hide();
    void OnBack();  // to the cards of all modes

    // --- What it is made of
    Ref<Object> rootContainer;
    Ref<ChallengeItemController> singleChallengeTemplate;
    Ref<Object> forkChallengeTemplate;  // challenges that follow the same one stand in it, side by side
    Ref<ChallengeAchievementDetail> challengeAchievementDetail;
    Ref<ScrollArea> scrollContainer;
    Ref<Text> txtPassed;  // how many of the challenges; may be absent
    Ref<Object> arrival;  // shown at the end of the map, once one of the last challenges is passed; may be absent

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;

private:
    using Challenges = std::vector<Shared<BaseChallenge>>;

    void BuildRoadMap();
    void BuildBranch(Object& parent, const Challenges& challenges, Challenges above);  // `above`: from the start on
    ChallengeItemController& CreateItem(Object& parent, const Shared<BaseChallenge>& challenge,
                                        ChallengeItemController::ItemPosition position);
    void ShowPlayer();
    Routine ComeBack();
    Tween ScrollTo(float value) const;
    float ScrollValueOf(const ChallengeItemController& item) const;
    void SaveScrollValue();

    int places_ = 0, passed_ = 0;
    bool hasArrived_ = false;
    Ref<ChallengeItemController> played_, here_;  // where the last play was, if there was one, and where to go on
    bool scrollRestored_ = false;
};

}  // namespace game
