#pragma once

#include <string>
#include <vector>

#include "core/GameMode.h"
#include "engine/draw/Sprite.h"

namespace game {

enum class EventRewardType { MyCharacter = 0, GirlFriend = 1, OpponentCharacter = 2, ArrowTheme = 3 };

// What the player gets for a week of an event.
struct EventReward {
    int weekIndex = 0;
    EventRewardType rewardType = EventRewardType::MyCharacter;
    std::string rewardId;
    std::string rewardName;
    Shared<Sprite> rewardIcon;
    int number = 1;

    bool IsClaimed(const std::string& eventId) const;
};

struct EventWeekSetting {
    int index = 0;
    std::string weekName;
    DifficultMode hardMode = DifficultMode::easy;
};

// A story that is there for some weeks only, with rewards.
struct EventData {
    std::string eventId, eventName;
    std::vector<EventReward> listEventReward;
    std::vector<EventWeekSetting> listWeekSetting;  // one for each week

    std::vector<EventReward> GetWeekRewards(int week) const;
    const EventWeekSetting* GetWeekSetting(int week) const;  // nothing when there is none
    void ReceiveWeekRewards(int week) const;
    void GrantReward(const EventReward& reward) const;
};

}  // namespace game
