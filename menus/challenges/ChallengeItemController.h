#pragma once

#include "menus/challenges/ChallengeAchievementDetail.h"
#include "menus/challenges/ChallengeAchievementItemController.h"

namespace game {

// A place on the map: the goals of a challenge, and pieces of the ways to its neighbours.
class ChallengeItemController : public Component {
public:
    enum class ItemPosition { Alone, Left, Center, Right };  // among those that follow the same challenge

    Event<> OnChallengeItemClickedEvent;  // the place, or one of its goals

    void Show(Shared<BaseChallenge> challenge, ItemPosition position, Ref<ChallengeAchievementDetail> detail);
    const BaseChallenge& Challenge() const { return *challenge_; }
    bool IsNext() const { return challenge_->CanPlay && !challenge_->LeadsOn(); }
    void OnChallengeItemClickedCallback();
    void TellWhyLocked();

    // --- What it is made of
    Ref<Image> top, left, right;  // the way there, with those towards the neighbours on either side,
    Ref<Image> bottom;            // and the one to what follows
    Color closedWay;              // of those that lead to a closed challenge
    Ref<Object> challengeAchievementContainer;
    Ref<ChallengeAchievementItemController> challengeAchievementTemplate;
    Ref<Object> lockObject;  // over a challenge that is closed; it keeps touches from the goals
    Ref<Object> nextObject;  // on one that is open, until a goal is passed
    Ref<Object> player;      // where the player is

private:
    void ShowWays(ItemPosition position);
    void FillAchievements();
    void OnAchievementClicked(Shared<ChallengeAchievement> goal);

    Shared<BaseChallenge> challenge_;
    Ref<ChallengeAchievementDetail> detail_;
};

}  // namespace game
