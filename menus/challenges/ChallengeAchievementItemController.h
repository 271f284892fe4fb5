#pragma once

#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "meta/challenges/ChallengeAchievement.h"

namespace game {

// A goal on the map: the picture of its song, pale until the goal is passed.
class ChallengeAchievementItemController : public Component {
public:
    Event<Shared<ChallengeAchievement>> OnPlayingChallengeEvent;  // the player wants to see it

    void Show(Shared<ChallengeAchievement> goal, const std::string& challengeId);
    void OnClick();

    // --- What it is made of
    Ref<Image> icon;
    Ref<Image> sign;  // the goal's own picture, if it has one; may be absent
    Ref<Text> txtTitle;
    Ref<Object> byPassIcon, collectedIcon;  // passed for an advert, or by a play

private:
    Shared<ChallengeAchievement> goal_;
};

}  // namespace game
