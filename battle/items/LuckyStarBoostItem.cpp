/*
 * Runs the star that waits beside the health bar. Init shows the fading off icon and a pointing
 * hand; the tap swaps the icons, stops further taps and starts the help through LuckyItem.
 */
#include "battle/items/LuckyStarBoostItem.h"

#include "battle/GameController.h"
#include "battle/notes/OnTapSprite.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "media/AudioManager2.h"

namespace game {

void LuckyStarBoostItem::Init(const LuckyItemInfo& kind) {
    LuckyItem::Init(kind);
    Tweens::Kill(object());
    // Has to follow LuckyItem::Init, which clears this flag.
    StayAtHealthBar();
    object().scale = {0.5f, 0.5f, 0.5f};
    object().Get<OnTapSprite>()->SetEnabled(true);
    iconOn->object().SetActive(false);
    iconOff->object().SetActive(true);
    Sequence().Append(Fade(iconOff, 0.5f, 1)).Append(Fade(iconOff, 1, 1)).Repeat();

    Object& hand = iconHand->object();
    hand.SetActive(true);
    // A round takes 0.6 seconds, so the hand goes away after about 6 unless a tap hides it sooner.
    Sequence()
        .Append(MoveY(hand, -0.5f, 0.3f))
        .Append(MoveY(hand, -0.8f, 0.3f))
        .Repeat(10)
        .Then(*this, &LuckyStarBoostItem::HideHand);
}

void LuckyStarBoostItem::HideHand() { iconHand->object().SetActive(false); }

void LuckyStarBoostItem::OnActivate() {
    // Leaves before anything is changed, so the item keeps waiting and can still be used.
    if (isActivated || GameController::THIS->HasEnded()) return;  // who is revived still has it
    isStarted = false;
    object().Get<OnTapSprite>()->SetEnabled(false);
    HideHand();
    iconOff->object().SetActive(false);
    iconOn->object().SetActive(true);
    Pulse();
    AudioManager2::Instance().PlaySFX(activateSoundEff);
    // Comes last and sets isActivated, which the check at the top relies on.
    LuckyItem::OnActivate();
}

DESCRIBE(LuckyStarBoostItem, BASE(LuckyItem) FIELDS(iconOn, iconOff, iconHand, activateSoundEff))

}  // namespace game
