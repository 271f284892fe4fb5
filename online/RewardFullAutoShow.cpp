#include "online/RewardFullAutoShow.h"

#include "engine/objects/Describe.h"
#include "online/AdsManager.h"
#include "ui/AlphaLoading.h"

namespace game {

void RewardFullAutoShow::OnEnable() {
    txtCountDown->StartRun(3, [this](bool) { ShowAdsReward(); }, {});
    if (!AdsManager::ins->IsRewardedInterstitialAdReady()) Skip();
}

void RewardFullAutoShow::ShowAdsReward() {
    Close();
    const auto answer = [this](Event<> RewardFullAutoShow::* event) -> Action {
        return [self = Ref(this), event] {
            if (self) (self.Get()->*event).Raise();
            AlphaLoading::Instance().EndLoading(0.5f);
        };
    };
    const Action skip = answer(&RewardFullAutoShow::onSkip);
    AdsManager::ins->ShowRewardedInterstitialAd(answer(&RewardFullAutoShow::onAutoRun), skip, skip);
}

void RewardFullAutoShow::Skip() {
    Close();
    onSkip.Raise();
}

void RewardFullAutoShow::Close() {
    object().SetActive(false);
    txtCountDown->Stop();
}

DESCRIBE(RewardFullAutoShow, BASE(Component) FIELDS(onAutoRun, onSkip, txtCountDown) HANDLERS(ShowAdsReward, Skip))

}  // namespace game
