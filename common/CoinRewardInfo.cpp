#include "common/CoinRewardInfo.h"

#include <cmath>

#include "common/AdvertOffers.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

// In floats, as the rate is one: as a double, 2.8 is a little less.
int Boosted(int coins) { return Truncate<int>(std::floor(GameConstants::COIN_BOOST_RATE * static_cast<float>(coins))); }

}  // namespace

void CoinRewardInfo::SetInfo(int coins) {
    object().SetActive(coins > 0);
    coins_ = isBoosted_ ? Boosted(coins) : coins;
    ShowCoins(coins_);
}

void CoinRewardInfo::ShowCoins(int coins) {
    coinText->text = Format("+{0}", coins);
    boostCoinButton->SetActive(!isBoosted_ && Boosted(coins) > coins && GameConstants::COIN_ADS_ENABLE > 0);
}

void CoinRewardInfo::OnBoostCoin() {
    OfferCoins(Boosted(coins_) - coins_, [panel = Ref(*this)] {
        if (!panel) return;
        panel->isBoosted_ = true;
        panel->ShowCoins(Boosted(panel->coins_));
    });
}

DESCRIBE(CoinRewardInfo, BASE(Component) FIELDS(coinText, boostCoinButton) HANDLERS(OnBoostCoin))

}  // namespace game
