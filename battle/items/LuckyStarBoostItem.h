#pragma once

#include "battle/items/LuckyItem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"

namespace game {

// A star that the player has got before the song. It waits beside the health bar until it is tapped: its object has an
// OnTapSprite that calls OnActivate.
class LuckyStarBoostItem : public LuckyItem {
public:
    Ref<SpriteRenderer> iconOn, iconOff;  // while it helps, and before
    Ref<SpriteRenderer> iconHand;         // points at it for a while
    Shared<AudioClip> activateSoundEff;

    void Init(const LuckyItemInfo& info) override;
    void OnActivate() override;

private:
    void HideHand();
};

}  // namespace game
