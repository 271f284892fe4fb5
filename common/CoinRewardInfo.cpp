#include "common/CoinRewardInfo.h"

#include <cmath>

#include "common/AdvertOffers.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

int Multiplied(int coins, float rate) { return Truncate<int>(std::floor(static_cast<double>(rate) * coins)); }

}  // namespace

void CoinRewardInfo::SetInfo(int coins) {
    object().SetActive(coins > 0);
    coins_ = isBoosted_ ? Multiplied(coins, GameConstants::COIN_BOOST_RATE) : coins;
    ShowCoins(coins_);
}

void CoinRewardInfo::ShowCoins(int coins) {
    coinText->text = Format("+{0}", coins);
    boostCoinButton->SetActive(!isBoosted_ && GameConstants::COIN_ADS_ENABLE > 0);
}

void CoinRewardInfo::OnBoostCoin() {
    OfferCoins(Multiplied(coins_, GameConstants::COIN_BOOST_RATE - 1), [panel = Ref(*this)] {
        if (!panel) return;
        panel->isBoosted_ = true;
        panel->ShowCoins(Multiplied(panel->coins_, GameConstants::COIN_BOOST_RATE));
    });
}

DESCRIBE(CoinRewardInfo, BASE(Component) FIELDS(coinText, boostCoinButton) HANDLERS(OnBoostCoin))

}  // namespace game
