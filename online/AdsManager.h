#pragma once

#include <functional>
#include <optional>

#include "core/Game.h"
#include "engine/base/Date.h"
#include "engine/objects/Component.h"
#include "engine/services/Adverts.h"
#include "online/AdsData.h"

namespace game {

// Shows adverts, and tells the caller how it went. What a reward is belongs to the caller.
//
// One advert of each kind is kept ready. Only one is shown at a time: a request that comes meanwhile gets none. Players
// who have paid for it only see adverts that earn them something.
//
// Callbacks may be empty. What they refer to may be gone when they are called, since the scene can change meanwhile.
class AdsManager : public Component {
public:
    static inline Ref<AdsManager> ins;  // there from the first scene on

    void Init(bool);  // once, early

    // An advert between two screens. `cb` is called at once: with true when an advert comes up, and then `cbClose`
    // follows when it is gone. With `isMain`, they may come more often.
    void ShowAdsAndLoading(bool isMain, std::function<void(bool)> cb, Action cbClose);

    // The same on the way to something: `next` follows once, after the advert or at once.
    static void ShowThen(bool isMain, Action next);

    // An advert that earns something. Exactly one of the three is called: the reward is earned; no advert can be shown;
    // it ended early. Without `isHideLoading`, AlphaLoading stays after success, and the caller ends it.
    void ShowRewardedAd(Action success, Action fail, Action skip, bool isHideLoading);

    // The same with a rewarded interstitial, which the game may also offer by itself. AlphaLoading always stays after
    // success.
    void ShowRewardedInterstitialAd(Action success, Action fail, Action skip);
    bool IsRewardedInterstitialAdReady();  // if not, one starts to load

    // --- The banner at the lower edge of the screen; BannerArea makes room for it.
    Shared<AdvertBanner> bannerView;        // perhaps still loading
    bool isShowBanner = false;              // it is on the screen, or will be once it is loaded
    void showBannerView(bool checkInGame);  // checkInGame: not during a play, unless the constants allow it
    void hideBannerView(bool force);        // without force, it may stay for players who have played many songs

    // --- For other adverts, which have to keep their distance from these. Times are real times.
    bool isInitAds = false;
    bool isShowingRewardAds = false;
    bool isShowingFullVideoAds = false;
    bool IsShowing() const { return isShowingRewardAds || isShowingFullVideoAds; }
    double lastTimeShowAdsReward = 0;
    double LastTimeShowAdsFullVideo() const { return lastFullVideo_.value_or(-1000000); }
    double LastTimeShowAdsFullVideo2() const { return lastFullVideo_.value_or(0); }  // as if one came with the start

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool paused) override;

private:
    // An advert that is kept ready.
    struct Slot {
        AdvertKind kind;
        std::string AdsData::* unitId;
        std::string_view eventName;       // in the names of analytics events
        Shared<Advert> advert = nullptr;  // perhaps still loading
        Date requestTime = Date::UtcNow();

        bool IsExpired() const;
        bool IsReady() const { return advert && advert->CanShow() && !IsExpired(); }
    };
    struct Showing;
    struct Answers {
        Action success, fail, skip;
    };

    Routine Prepare();
    Routine Load(Slot* slot);
    void LoadIfMissing(Slot& slot);
    Routine RequestBanner();

    bool CanShowFullScreen(bool isMain) const;
    Slot* FindForReward();
    void ShowForReward(Slot* slot, std::string_view wanted, Answers answers, bool isHideLoading);
    Shared<Showing> Show(Slot& slot);
    Routine ShowInterstitial(Action cbClose);
    Routine EarnReward(Slot* slot, Answers answers, bool isHideLoading);

    Slot interstitial_{AdvertKind::Interstitial, &AdsData::full_video_id, "Interstitial"};
    Slot rewarded_{AdvertKind::Rewarded, &AdsData::reward_video_id, "rewardBasedVideo"};
    Slot rewardedInterstitial_{AdvertKind::RewardedInterstitial, &AdsData::reward_full_id, "rewardedInterstitialAd"};
    std::optional<double> lastFullVideo_;
};

}  // namespace game
