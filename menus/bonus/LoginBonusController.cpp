#include "menus/bonus/LoginBonusController.h"

#include "content/profile/GameClock.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "menus/home/PopupQueue.h"

namespace game {

void LoginBonusController::OnStart() {
    StartRoutine(BeginEachDay());
    if (currentBonus) PopupQueue::Join(PopupTurn::DailyBonus, ShowByItself());
}

Routine LoginBonusController::BeginEachDay() {
    for (;;) {
        ChooseBonus();
        CalculateLoginBonusReward();
        RefreshSign();
        if (loginBonusPopup->object().IsActive()) ShowLoginBonusPopup();  // it lies open
        co_yield GameClock::Tomorrow();
    }
}

void LoginBonusController::ChooseBonus() {
    const bool isOn = GameConstants::IS_LOGIN_BONUS_ENABLED >= 1;
    const auto active = isOn ? loginBonusCollection->GetActiveBonuses() : std::vector<Shared<LoginBonusMaster>>();
    currentBonus = active.empty() ? nullptr : active.front();
}

// A clock that was set back takes nothing away, and doesn't keep the player waiting until it is there again.
void LoginBonusController::CalculateLoginBonusReward() {
    if (!currentBonus) return;
    const Date today = GameClock::Now().Midnight();
    if (today.DaysSince(PlayerSaveData::GetLastTimeLogin()) > 0) {
        PlayerSaveData::SetLoginDay(currentBonus->id, PlayerSaveData::GetLoginDay(currentBonus->id) + 1);
    }
    PlayerSaveData::SetLastTimeLogin(today.Text("yyyy-MM-dd"));
}

Routine LoginBonusController::ShowByItself() {
    if (PlayerSaveData::isLoginBonusPopupShown || !currentBonus || !currentBonus->HasRewardToClaim()) co_return;
    ShowLoginBonusPopup();
    PlayerSaveData::isLoginBonusPopupShown = true;
    co_yield Until([this] { return !loginBonusPopup->object().IsActive(); });
}

void LoginBonusController::ShowLoginBonusPopup() {
    if (currentBonus) loginBonusPopup->Show(currentBonus);
}

void LoginBonusController::RefreshSign() {
    btnLoginBonus->SetActive(currentBonus != nullptr);
    openSign->SetActive(currentBonus && currentBonus->HasRewardToClaim());
}

DESCRIBE(LoginBonusController, BASE(Component) FIELDS(loginBonusCollection, loginBonusPopup, btnLoginBonus, openSign)
                                   HANDLERS(ShowLoginBonusPopup, RefreshSign))

}  // namespace game
