#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Date.h"
#include "engine/draw/Sprite.h"
#include "meta/rewards/RewardData.h"

namespace game {

struct LoginBonusDayMaster {
    int day = 0;          // the first is 1
    std::string dayText;  // "DAY 1" in the player's language, when empty
    std::vector<Shared<RewardData>> rewards;
    Shared<Sprite> iconReward;

    bool IsClaimed(std::string_view bonusId) const;
    bool HasRewardToClaim(std::string_view bonusId) const;  // it waits while it could give nothing
};

// Presents for coming back. Every day on which the player comes opens one more, whatever lies between. What is open
// waits until it is claimed.
class LoginBonusMaster : public Asset {
public:
    std::string id;  // under which it is kept how far the player has come
    std::vector<LoginBonusDayMaster> days;
    std::string startTime, endTime;  // such as "2026-12-24 18:00", where the player is. Empty: at all times

    bool IsActive(const Date& now) const;
    bool HasRewardToClaim() const;
};

class LoginBonusCollection : public Asset {
public:
    std::vector<Shared<LoginBonusMaster>> listLoginBonusMasters;

    std::vector<Shared<LoginBonusMaster>> GetActiveBonuses() const;  // in this order
};

}  // namespace game
