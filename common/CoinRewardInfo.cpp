#include "common/CoinRewardInfo.h"

#include <cmath>
#include <limits>

#include "common/AdvertOffers.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

// A float is often a little less than the rate that the owner has written, such as 1.3, and never by a whole step.
int Boosted(int coins) {
    const double rate = std::nextafter(GameConstants::COIN_BOOST_RATE, std::numeric_limits<float>::infinity());
    return Truncate<int>(rate * coins);
}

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
    const int boosted = Boosted(coins_);  // another rate may come during the advert
    OfferCoins(boosted - coins_, [panel = Ref(*this), boosted] {
        if (!panel) return;
        panel->isBoosted_ = true;
        panel->ShowCoins(boosted);
    });
}

DESCRIBE(CoinRewardInfo, BASE(Component) FIELDS(coinText, boostCoinButton) HANDLERS(OnBoostCoin))

}  // namespace game
