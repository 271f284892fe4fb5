#include "common/AdvertOffers.h"

#include "common/PlayerInfoController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/text/TextTranslator.h"
#include "engine/storage/Preferences.h"
#include "online/AdsManager.h"
#include "ui/CommonPopup.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

// Another scene may be open by the time when an advert is over.
void HidePopup() {
    if (CommonPopup::ins) CommonPopup::ins->Hide();
}

void PayCoins(int coins, const Action& onEarned) {
    PlayerSaveData::AddCoin(coins);
    onEarned();
    Preferences::Save();  // the player has watched an advert for it
    PlayerInfoController::Instance().UpdatePlayerCoin();
    HidePopup();
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent("Coin:GetMore:WatchAds");
}

}  // namespace

void WatchAdvert(Action onEarned, Action onNothing) {
    const auto tell = [onNothing](std::string_view why) {
        return [onNothing, why] {
            ToastManager::Tell(why);
            if (onNothing) onNothing();
        };
    };
    const Action onNone = tell("No ads or network is not available, please try again later");
    if (!AdsManager::ins) return onNone();  // the scene was opened alone
    AdsManager::ins->ShowRewardedAd(std::move(onEarned), onNone, tell("This ad is skipped"), true);
}

void OfferCoins(int coins, Action onEarned) {
    const std::string message =
        Format(Translated("Get free {0} coins more by watch an ads. \n Thank you for support us."), coins);
    const Action watch = [=] { WatchAdvert([=] { PayCoins(coins, onEarned); }); };
    CommonPopup::ins->Show(Translated("Get More Coins"), message, Translated("Yes"), watch, Translated("No"), HidePopup,
                           true);
}

}  // namespace game
