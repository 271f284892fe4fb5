#pragma once

#include "core/Game.h"
#include "engine/interface/Image.h"
#include "menus/bonus/LoginBonusMaster.h"
#include "ui/TextTranslatorUI.h"

namespace game {

// One day of the login bonus: what there is, and whether it is ahead, open or claimed.
class LoginBonusItem : public InScriptTextTranslatorUI {
public:
    void Init(std::string bonus, LoginBonusDayMaster day, Action afterClaim);
    bool HasRewardToClaim() const { return dayMaster.HasRewardToClaim(bonusId); }
    void ShowState();    // it may have come meanwhile
    void ClaimReward();  // if there is one
    void OnUpdateTextLandguage() override;

    std::string bonusId;
    LoginBonusDayMaster dayMaster;
    Action onClaimed;

    // --- What it is made of
    Ref<Object> iconRewardClaimed;
    Ref<Text> txtDay;
    Ref<Image> iconReward;
    Ref<Image> iconDay;  // has the colour of what the day is
};

}  // namespace game
