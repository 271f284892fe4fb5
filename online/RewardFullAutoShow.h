#pragma once

#include "core/Game.h"
#include "engine/objects/Event.h"
#include "ui/TimeCountDown.h"

namespace game {

// Offers a reward for an advert, which comes by itself after three seconds. Each time that its object is activated,
// exactly one of the two events is raised, and the object is inactive again by then.
class RewardFullAutoShow : public Component {
public:
    Event<> onAutoRun;  // the reward is earned
    Event<> onSkip;     // it is not, whatever the reason
    Ref<TimeCountDown> txtCountDown;

    void ShowAdsReward();  // without waiting any longer
    void Skip();

protected:
    void OnEnable() override;

private:
    void Close();
};

}  // namespace game
