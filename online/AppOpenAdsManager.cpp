#include "online/AppOpenAdsManager.h"

#include <algorithm>

#include "content/GameStatic.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "online/AdsManager.h"

namespace game {
namespace {

constexpr double appOpenExpiryHours = 4;

}  // namespace

void AppOpenAdsManager::AppOpen_LoadAds(Action onLoaded, Action onFailed) {
    StartRoutine(Load(std::move(onLoaded), std::move(onFailed)));
}

Routine AppOpenAdsManager::Load(Action onLoaded, Action onFailed) {
    if (appOpenAd) appOpenAd->Destroy();
    const auto advert = appOpenAd = Adverts::Load(AdvertKind::AppOpen, AdsData::Instance().app_open_ad_id);
    co_yield advert;
    if (!advert->error.empty()) {
        Log::Info("Failed to load the ad. (reason: {0})", advert->error);
        if (onFailed) onFailed();
        co_return;
    }
    appOpenLoadTime = Date::UtcNow();
    Log::Info("Load app open ad at {0}", Date::Now().Text());
    if (onLoaded) onLoaded();
}

bool AppOpenAdsManager::MayGreet() const {
    return !GameStatic::isRemoveAds() &&
           PlayerSaveData::GetNumberTimePlayGame() >= GameConstants::MIN_PLAYS_FOR_APP_OPEN_ADS &&
           appOpenShownCount < GameConstants::MAX_APP_OPEN_ADS;
}

bool AppOpenAdsManager::AppOpen_IsAdAvailable(bool checkPacing) const {
    return appOpenAd && appOpenAd->CanShow() && Date::UtcNow().HoursSince(appOpenLoadTime) < appOpenExpiryHours &&
           (!checkPacing || CanShowAppOpen());
}

bool AppOpenAdsManager::CanShowAppOpen() const {
    double last = lastTimeShowAppOpenAd;
    if (const AdsManager* ads = AdsManager::ins.Get()) {
        if (ads->isShowingRewardAds || ads->isShowingFullVideoAds) return false;
        last = std::max({last, ads->LastTimeShowAdsFullVideo2(), ads->lastTimeShowAdsReward});
    }
    return Time::RealNow() - last >= GameConstants::APP_OPEN_AD_MIN_INTERVAL;
}

void AppOpenAdsManager::AppOpen_ShowAdIfAvailable(bool checkPacing) {
    if (isShowingAppOpen || !MayGreet() || !AppOpen_IsAdAvailable(checkPacing)) return;
    ++appOpenShownCount;
    appOpenAd->onOpened.Add(*this, [this] {
        Log::Info("Displayed app open ad");
        isShowingAppOpen = true;
    });
    appOpenAd->onClosed.Add(*this, [this] {
        Log::Info("Closed app open ad");
        isShowingAppOpen = false;
        lastTimeShowAppOpenAd = Time::RealNow();
        AppOpen_LoadAds({});
    });
    appOpenAd->onFailedToShow.Add(*this, [this](const std::string& reason) {
        Log::Info("Failed to present the ad (reason: {0})", reason);
        AppOpen_LoadAds({});
    });
    appOpenAd->onImpression.Add(*this, [] { Log::Info("Recorded ad impression"); });
    appOpenAd->onPaid.Add(*this, [](const AdvertPayment& paid) {
        Log::Info("Received paid event. (currency: {0}, value: {1}", paid.currency, paid.value);
    });
    appOpenAd->Show();
}

void AppOpenAdsManager::OnPause(bool paused) {
    if (paused) return;
    Log::Info("App State is False");
    AppOpen_ShowAdIfAvailable(true);
}

DESCRIBE(AppOpenAdsManager, BASE(Component))

}  // namespace game
