#include "screens/PlayerInfo.h"

#include "content/profile/GameClock.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "online/AdsManager.h"
#include "screens/PlayerInfoController.h"
#include "ui/CommonPopup.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

std::string Translated(std::string_view id, std::string_view english) {
    return TextTranslator::Instance().GetCurrentLanguageText(id, english);
}

// The adverts of a day are counted from zero. A clock that was set back doesn't start a new day.
void ResetDailyAdsCoinCount() {
    const Date today = GameClock::Now().Midnight();
    if (today.DaysSince(PlayerSaveData::GetLastTimeGetMoreCoin()) < 1) return;
    PlayerSaveData::SetNumTimeGetMoreCoinByAdsInDay(0);
    PlayerSaveData::SetLastTimeGetMoreCoin(today.Text("yyyy-MM-dd"));
}

// Another scene may be open by the time when an advert is over.
void HidePopup() {
    if (CommonPopup::ins) CommonPopup::ins->Hide();
}

void Reward() {
    PlayerSaveData::AddCoin(GameConstants::COIN_ADS_AMOUNT);
    PlayerSaveData::SetNumTimeGetMoreCoinByAdsInDay(PlayerSaveData::GetNumTimeGetMoreCoinByAdsInDay() + 1);
    Preferences::Save();  // the player has watched an advert for it
    PlayerInfoController::Instance().UpdatePlayerCoin();
    HidePopup();
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent("Coin:GetMore:WatchAds");
}

void TellThatThereIsNoAdvert() {
    ToastManager::Instance().showToast(
        Translated("text_3001", "No ads or network is not available, please try again later"));
}

void WatchAdvert() {
    if (!AdsManager::ins) return TellThatThereIsNoAdvert();  // the scene was opened alone
    AdsManager::ins->ShowRewardedAd(Reward, TellThatThereIsNoAdvert, {}, true);
}

}  // namespace

void PlayerInfo::OnStart() {
    PlayerInfoController::Instance().Register(*this);
    if (GameConstants::IS_COIN_SYSTEM_ENABLED < 1) return object().SetActive(false);
    ResetDailyAdsCoinCount();
    UpdateCoinInfo();
}

void PlayerInfo::OnDestroy() { PlayerInfoController::Instance().Unregister(*this); }

void PlayerInfo::UpdateCoinInfo() {
    getMoreCoinButton->SetActive(GameConstants::COIN_ADS_ENABLE >= 1 &&
                                 PlayerSaveData::GetNumTimeGetMoreCoinByAdsInDay() < GameConstants::COIN_ADS_PER_DAY);
    coinText->text = std::to_string(PlayerSaveData::GetCoin());
}

void PlayerInfo::OnAddMoreCoin() {
    const std::string message =
        Format(Translated("text_3010", "Get free {0} coins more by watch an ads. \n Thank you for support us."),
               GameConstants::COIN_ADS_AMOUNT);
    CommonPopup::ins->Show(Translated("text_3011", "Get More Coins"), message, Translated("text_3012", "Yes"),
                           WatchAdvert, Translated("text_3013", "No"), HidePopup, true);
}

DESCRIBE(PlayerInfo,
         BASE(Component) FIELDS(coinText, getMoreCoinButton) HANDLERS(UpdateCoinInfo, UpdateInfo, OnAddMoreCoin))

}  // namespace game
