#pragma once

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// Shows the player's coins, with a button that gives some for watching an advert, so many times a day. Its scene needs
// a CommonPopup.
class PlayerInfo : public Component {
public:
    Ref<Text> coinText;
    Ref<Object> getMoreCoinButton;

    void UpdateCoinInfo();
    void UpdateInfo() { UpdateCoinInfo(); }
    void OnAddMoreCoin();

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnDestroy() override;

private:
    Routine BeginEachDay();
};

}  // namespace game
