#include "menus/bonus/LoginBonusItem.h"

#include "content/profile/PlayerSaveData.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "meta/rewards/RewardSystem.h"

namespace game {
namespace {

constexpr Color claimedColor{0.5f, 0.5f, 0.5f, 1}, aheadColor{1, 18 / 255.0f, 219 / 255.0f, 1},
    openColor{1, 235 / 255.0f, 4 / 255.0f, 1};

// At once, whether or not this scene can show it.
void GiveRewards(const std::vector<Shared<RewardData>>& rewards) {
    if (RewardSystem::ins) {
        RewardSystem::ins->HandleReceivedRewards(rewards);
    } else {
        RewardSystem::Grant(rewards);
    }
}

}  // namespace

void LoginBonusItem::Init(std::string bonus, LoginBonusDayMaster day, Action afterClaim) {
    bonusId = std::move(bonus);
    dayMaster = std::move(day);
    onClaimed = std::move(afterClaim);
    if (dayMaster.iconReward) iconReward->sprite = dayMaster.iconReward;
    OnUpdateTextLandguage();
}

void LoginBonusItem::ClaimReward() {
    if (!HasRewardToClaim()) return;
    PlayerSaveData::SetLoginBonusClaimedReward(bonusId, dayMaster.day, 1);
    GiveRewards(dayMaster.rewards);
    Preferences::Save();  // both, or nothing
    ShowState();
    if (onClaimed) onClaimed();
}

void LoginBonusItem::OnUpdateTextLandguage() {
    txtDay->text = dayMaster.dayText.empty() ? Format(Translated("DAY {0}"), dayMaster.day) : dayMaster.dayText;
}

void LoginBonusItem::ShowState() {
    const bool isClaimed = dayMaster.IsClaimed(bonusId);
    iconRewardClaimed->SetActive(isClaimed);
    iconDay->color = isClaimed ? claimedColor : HasRewardToClaim() ? openColor : aheadColor;
}

DESCRIBE(LoginBonusItem,
         BASE(InScriptTextTranslatorUI) FIELDS(iconRewardClaimed, txtDay, iconReward, iconDay) HANDLERS(ClaimReward))

}  // namespace game
