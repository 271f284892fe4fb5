#pragma once

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// The coins that a play or a week has earned, and a button to get a multiple of them for watching an advert. This pays
// only what the advert adds. The scene needs a CommonPopup.
class CoinRewardInfo : public Component {
public:
    Ref<Text> coinText;
    Ref<Object> boostCoinButton;

    void SetInfo(int coins);  // hides its object when there are none
    void OnBoostCoin();

private:
    void ShowCoins(int coins);

    int coins_ = 0;
    bool isBoosted_ = false;
};

}  // namespace game
