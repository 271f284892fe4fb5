#include "menus/bonus/LoginBonusMaster.h"

#include <algorithm>

#include "content/profile/GameClock.h"
#include "content/profile/PlayerSaveData.h"
#include "engine/objects/Describe.h"
#include "meta/Present.h"
#include "meta/rewards/RewardSystem.h"

namespace game {
namespace {

std::optional<Date> ReadTime(const std::string& text, const std::string& bonusId) {
    const auto time = Date::Parse(text);
    if (!time && !text.empty()) Log::Warning("The login bonus \"{0}\" has an unreadable time: {1}", bonusId, text);
    return time;
}

}  // namespace

bool LoginBonusDayMaster::IsClaimed(std::string_view bonusId) const {
    return PlayerSaveData::IsLoginBonusClaimedReward(bonusId, day);
}

bool LoginBonusDayMaster::HasRewardToClaim(std::string_view bonusId) const {
    const bool isOpen = day <= PlayerSaveData::GetLoginDay(bonusId) && !IsClaimed(bonusId);
    return isOpen && std::ranges::any_of(Present(rewards), &RewardSystem::CanGive);
}

bool LoginBonusMaster::IsActive(const Date& now) const {
    const auto start = ReadTime(startTime, id), end = ReadTime(endTime, id);
    return (!start || *start <= now) && (!end || now < *end);
}

bool LoginBonusMaster::HasRewardToClaim() const {
    return std::ranges::any_of(days, [this](const auto& day) { return day.HasRewardToClaim(id); });
}

std::vector<Shared<LoginBonusMaster>> LoginBonusCollection::GetActiveBonuses() const {
    std::vector<Shared<LoginBonusMaster>> active;
    std::ranges::copy_if(listLoginBonusMasters, std::back_inserter(active),
                         [now = GameClock::Now()](const auto& bonus) { return bonus && bonus->IsActive(now); });
    return active;
}

DESCRIBE(LoginBonusDayMaster, FIELDS(day, dayText, rewards, iconReward))
DESCRIBE(LoginBonusMaster, BASE(Asset) FIELDS(id, days, startTime, endTime))
DESCRIBE(LoginBonusCollection, BASE(Asset) FIELDS(listLoginBonusMasters))

}  // namespace game
