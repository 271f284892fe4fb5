#include "menus/bonus/LoginBonusPopup.h"

#include "content/profile/PlayerSaveData.h"
#include "core/CommonUtils.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "meta/rewards/RewardSystem.h"

namespace game {

void LoginBonusPopup::Show(Shared<LoginBonusMaster> bonusToShow) {
    bonus = std::move(bonusToShow);
    if (builtBonusId != bonus->id) BuildDays();
    object().SetActive(true);
    for (LoginBonusItem* item : container->GetAllInChildren<LoginBonusItem>()) item->ShowState();
    OnUpdateTextLandguage();
    RefreshClaimButton();
}

void LoginBonusPopup::BuildDays() {
    CommonUtils::DestroyChildren(*container);
    for (const LoginBonusDayMaster& day : bonus->days) {
        auto& item = *Instantiate(itemPrefab->Root(), container.Get()).Get<LoginBonusItem>();
        item.Init(bonus->id, day, [this] { AfterClaim(); });
    }
    builtBonusId = bonus->id;
}

void LoginBonusPopup::Hide() { object().SetActive(false); }

void LoginBonusPopup::Claim() {
    if (RewardSystem::IsShowing()) return;  // pressed with two fingers
    for (LoginBonusItem* item : container->GetAllInChildren<LoginBonusItem>()) {
        if (!item->HasRewardToClaim()) continue;
        item->ClaimReward();
        break;
    }
}

void LoginBonusPopup::AfterClaim() {
    RefreshClaimButton();
    if (!bonus->HasRewardToClaim() && RewardSystem::IsShowing()) StartRoutine(CloseWithPresent());
}

Routine LoginBonusPopup::CloseWithPresent() {
    co_yield Until([] { return !RewardSystem::IsShowing(); });
    Hide();
}

void LoginBonusPopup::RefreshClaimButton() { btnClaim->SetActive(bonus && bonus->HasRewardToClaim()); }

void LoginBonusPopup::OnUpdateTextLandguage() {
    if (bonus) loginDayTxt->text = Format(Translated("Login Day: {0}"), PlayerSaveData::GetLoginDay(bonus->id));
}

DESCRIBE(LoginBonusPopup, BASE(InScriptTextTranslatorUI) FIELDS(container, itemPrefab, loginDayTxt, btnClaim)
                              HANDLERS(Hide, Claim, RefreshClaimButton))

}  // namespace game
