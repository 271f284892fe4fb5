#include "content/songs/EventData.h"

#include <algorithm>

#include "content/characters/CharacterResourceCollection.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"

namespace game {
namespace {

std::string ClaimKey(const std::string& eventId, int week) { return eventId + "_reward_" + std::to_string(week); }

}  // namespace

bool EventReward::IsClaimed(const std::string& eventId) const {
    return Preferences::GetInt(ClaimKey(eventId, weekIndex)) > 0;
}

std::vector<EventReward> EventData::GetWeekRewards(int week) const {
    std::vector<EventReward> rewards;
    std::ranges::copy_if(listEventReward, std::back_inserter(rewards),
                         [&](const EventReward& reward) { return reward.weekIndex == week; });
    return rewards;
}

const EventWeekSetting* EventData::GetWeekSetting(int week) const {
    const auto setting = std::ranges::find(listWeekSetting, week, &EventWeekSetting::index);
    return setting == listWeekSetting.end() ? nullptr : &*setting;
}

void EventData::ReceiveWeekRewards(int week) const {
    for (const EventReward& reward : GetWeekRewards(week)) GrantReward(reward);
}

void EventData::GrantReward(const EventReward& reward) const {
    Preferences::SetInt(ClaimKey(eventId, reward.weekIndex), 1);
    PlayerSaveData::SetItemUnlocked(EnumText(reward.rewardType), reward.rewardId, 1);
}

// With the prefixes under which the items are unlocked.
// clang-format off
DESCRIBE_ENUM(EventRewardType,
    MEMBER(MyCharacter, CharacterResourceCollection::BF_PREFIX)
    MEMBER(GirlFriend, CharacterResourceCollection::GF_PREFIX)
    MEMBER(OpponentCharacter, CharacterResourceCollection::OP_PREFIX)
    MEMBER(ArrowTheme, "NOTE-"))
// clang-format on
DESCRIBE(EventReward, FIELDS(weekIndex, rewardType, rewardId, rewardName, rewardIcon, number))
DESCRIBE(EventWeekSetting, FIELDS(index, weekName, hardMode))
DESCRIBE(EventData, FIELDS(eventId, eventName, listEventReward, listWeekSetting))

}  // namespace game
