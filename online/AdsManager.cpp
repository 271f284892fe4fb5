#include "online/AdsManager.h"

#include "content/GameStatic.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/MakersKeys.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/services/Analytics.h"
#include "engine/time/Time.h"
#include "ui/AlphaLoading.h"

namespace game {
namespace {

constexpr float fadeTime = 0.5f;
constexpr float gapAfterReward = 5;    // seconds without an interstitial after an advert that the player asked for
constexpr float gapBetweenLoads = 60;  // seconds between two that nobody asks for, however soon adverts expire

}  // namespace

// An advert on the screen; done when it is gone.
struct AdsManager::Showing : Operation {
    bool isOver = false, isEarned = false, hasFailed = false;
    bool IsDone() const override { return isOver; }
};

bool AdsManager::Slot::IsExpired() const {
    return Date::UtcNow().SecondsSince(requestTime) >= 60LL * GameConstants::AD_EXPIRE_MINUTES;
}

void AdsManager::OnCreate() {
    if (ins) return object().Destroy();
    ins = this;
    object().KeepAcrossScenes();
}

void AdsManager::Init(bool) { StartRoutine(Prepare()); }

Routine AdsManager::Prepare() {
    co_yield Adverts::Initialise();
    isInitAds = true;
    Adverts::SetVolume(GameConstants::ADS_VOLUME);
    if (!GameStatic::isRemoveAds()) {
        isShowBanner = true;
        StartRoutine(RequestBanner());
        StartRoutine(Load(&interstitial_));
    }
    StartRoutine(Load(&rewarded_));
    StartRoutine(Load(&rewardedInterstitial_));
}

// And the next one in its place when nobody has used it in time. Where there was none, that is the time to ask again.
Routine AdsManager::Load(Slot* slot) {
    if (slot->advert) slot->advert->Destroy();
    slot->requestTime = Date::UtcNow();
    const auto advert = slot->advert = Adverts::Load(slot->kind, AdsData::Instance().*slot->unitId);
    co_yield advert;
    if (!advert->error.empty()) {
        Log::Info("{0} ad failed to load an ad with error : {1}", slot->eventName, advert->error);
        Analytics::Design(Format("Ads:OnAdFailedToLoad:{0}", slot->eventName));
    }
    co_yield RealSeconds(gapBetweenLoads);
    co_yield Until([=] { return slot->advert != advert || slot->IsExpired(); });
    if (slot->advert == advert) StartRoutine(Load(slot));
}

void AdsManager::LoadIfMissing(Slot& slot) {
    const bool isMissing = !slot.advert || (slot.advert->IsDone() && !slot.advert->CanShow());
    if (isInitAds && (isMissing || slot.IsExpired())) StartRoutine(Load(&slot));
}

void AdsManager::ShowAdsAndLoading(bool isMain, std::function<void(bool)> cb, Action cbClose) {
    const bool isDue = CanShowFullScreen(isMain), isShown = isDue && interstitial_.IsReady();
    if (isShown) {
        if (!isMain) Analytics::Design("Ads:ShowAds:NotMain", 1);
        StartRoutine(ShowInterstitial(std::move(cbClose)));
    } else if (isDue) {
        Analytics::Design("Ads:FailedShow:Interstitial");
        LoadIfMissing(interstitial_);
    }
    if (cb) cb(isShown);
}

void AdsManager::ShowThen(bool isMain, Action next) {
    if (!ins) return next();
    const auto unlessShown = [next](bool isShown) {
        if (!isShown) next();
    };
    ins->ShowAdsAndLoading(isMain, unlessShown, next);
}

bool AdsManager::CanShowFullScreen(bool isMain) const {
    if (IsShowing() || GameStatic::isRemoveAds()) return false;
    const double now = Time::RealNow();
    const double gap = now - (isMain ? LastTimeShowAdsFullVideo() : LastTimeShowAdsFullVideo2());
    const int least = isMain ? GameConstants::INTERSTITIAL_INTERVAL_SHORT : GameConstants::INTERSTITIAL_INTERVAL_LONG;
    return gap >= least && now - lastTimeShowAdsReward >= gapAfterReward &&
           PlayerSaveData::GetNumberTimePlaySong() >= GameConstants::MIN_SONG_PLAYS_FOR_INTERSTITIAL;
}

Routine AdsManager::ShowInterstitial(Action cbClose) {
    isShowingFullVideoAds = true;
    lastFullVideo_ = Time::RealNow();
    co_yield Show(interstitial_);
    isShowingFullVideoAds = false;
    lastFullVideo_ = Time::RealNow();
    AlphaLoading::Instance().EndLoading(fadeTime);
    showBannerView(false);
    if (cbClose) cbClose();
}

void AdsManager::ShowRewardedAd(Action success, Action fail, Action skip, bool isHideLoading) {
    ShowForReward(FindForReward(), "RewardedVideo", {std::move(success), std::move(fail), std::move(skip)},
                  isHideLoading);
}

void AdsManager::ShowRewardedInterstitialAd(Action success, Action fail, Action skip) {
    ShowForReward(IsRewardedInterstitialAdReady() ? &rewardedInterstitial_ : nullptr, "rewardedInterstitialAd",
                  {std::move(success), std::move(fail), std::move(skip)}, false);
}

bool AdsManager::IsRewardedInterstitialAdReady() {
    LoadIfMissing(rewardedInterstitial_);
    return rewardedInterstitial_.IsReady();
}

// Another kind takes the place of a rewarded advert that is not there.
AdsManager::Slot* AdsManager::FindForReward() {
    LoadIfMissing(rewarded_);
    if (rewarded_.IsReady()) return &rewarded_;
    if (IsRewardedInterstitialAdReady()) return &rewardedInterstitial_;
    return interstitial_.IsReady() && !GameStatic::isRemoveAds() ? &interstitial_ : nullptr;
}

void AdsManager::ShowForReward(Slot* slot, std::string_view wanted, Answers answers, bool isHideLoading) {
    if (slot && !IsShowing()) {
        StartRoutine(EarnReward(slot, std::move(answers), isHideLoading));
        return;
    }
    Analytics::Design(Format("Ads:FailedShow:{0}", wanted));
    if (answers.fail) answers.fail();
}

Routine AdsManager::EarnReward(Slot* slot, Answers answers, bool isHideLoading) {
    isShowingRewardAds = true;
    lastTimeShowAdsReward = Time::RealNow();
    const auto showing = Show(*slot);
    co_yield showing;
    isShowingRewardAds = false;
    lastTimeShowAdsReward = Time::RealNow();
    const bool isEarned = showing->isEarned || slot == &interstitial_;  // which has no reward of its own
    if (isEarned) lastFullVideo_ = Time::RealNow();
    if (!isEarned || isHideLoading) AlphaLoading::Instance().EndLoading(fadeTime);
    showBannerView(false);

    // Last, since the caller may ask for the next advert at once.
    const bool hasFailed = showing->hasFailed && slot == &rewardedInterstitial_;  // a rewarded one counts as skipped
    const Action& answer = isEarned ? answers.success : hasFailed ? answers.fail : answers.skip;
    if (answer) answer();
}

Shared<AdsManager::Showing> AdsManager::Show(Slot& slot) {
    const auto advert = std::exchange(slot.advert, nullptr);
    const auto showing = std::make_shared<Showing>();
    advert->onRewarded.Add(*this, [showing] { showing->isEarned = true; });
    advert->onClosed.Add(*this, [showing] { showing->isOver = true; });
    advert->onFailedToShow.Add(*this, [showing, name = slot.eventName](const std::string& reason) {
        Log::Info("Fail to show {0} ads {1}", name, reason);
        Analytics::Design(Format("Ads:OnAdFailedToShow:{0}", name));
        showing->isOver = showing->hasFailed = true;
    });
    advert->Show();
    Analytics::AdvertShown(slot.kind, advert->network, AdsData::Instance().*slot.unitId);
    StartRoutine(Load(&slot));  // the next one
    AlphaLoading::Instance().StartLoading(fadeTime);
    hideBannerView(true);
    return showing;
}

void AdsManager::showBannerView(bool checkInGame) {
    if (GameStatic::isRemoveAds()) return;
    if (checkInGame && LevelController::ins && Scenes::ActiveName() == LevelController::GetSceneGameName() &&
        (GameConstants::BANNER_IN_GAME < 1 ||
         PlayerSaveData::GetNumberTimePlaySong() < GameConstants::MIN_SONG_PLAYS_FOR_GAME_BANNER)) {
        Log::Info("Skip show banner ads in game because of config");
        return;
    }
    isShowBanner = true;
    if (bannerView && bannerView->IsDone()) return bannerView->Show();
    Analytics::Design("Ads:FailedShow:bannerView");
    StartRoutine(RequestBanner());
}

void AdsManager::hideBannerView(bool force) {
    const bool isAllowed = !LevelController::ins || TraitsOf(LevelController::ins->gameMode).allowsBanner;
    if (!force && isAllowed &&
        (GameConstants::BANNER_IN_GAME > 0 ||
         PlayerSaveData::GetNumberTimePlaySong() >= GameConstants::MIN_SONG_PLAYS_FOR_GAME_BANNER)) {
        return;
    }
    isShowBanner = false;
    if (bannerView) bannerView->Hide();
}

Routine AdsManager::RequestBanner() {
    if (bannerView || !isInitAds) co_return;
    const auto banner = bannerView = Adverts::LoadBanner(AdsData::Instance().banner_id);
    co_yield banner;
    if (!banner->error.empty()) {
        bannerView = nullptr;
        Analytics::Design("Ads:OnAdFailedToLoad:BannerView");
    } else if (isShowBanner) {
        banner->Show();
    }
}

void AdsManager::OnPause(bool paused) {
    if (!isInitAds) return;
    Adverts::SetVolume(GameConstants::ADS_VOLUME);
    if (paused) return;
    if (!GameStatic::isRemoveAds() && interstitial_.IsExpired()) StartRoutine(Load(&interstitial_));
    if (rewarded_.IsExpired()) StartRoutine(Load(&rewarded_));
    if (rewardedInterstitial_.IsExpired()) StartRoutine(Load(&rewardedInterstitial_));
}

// For the makers of the game: F takes all adverts away, to try how it goes without them.
void AdsManager::OnFrame() {
    if (!IsMakersKeyDown("F")) return;
    bannerView = nullptr;
    for (Slot* slot : {&interstitial_, &rewarded_, &rewardedInterstitial_}) slot->advert = nullptr;
}

DESCRIBE(AdsManager, BASE(Component) HANDLERS(Init))

}  // namespace game
