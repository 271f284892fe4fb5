#pragma once

#include "core/Game.h"

namespace game {

// What the player gets for watching an advert.

// Shows one that earns something. When there is none, or it was closed early, the player is told so, and `onNothing` is
// called. The scene may have changed by then.
void WatchAdvert(Action onEarned, Action onNothing = {});

// The same for what needs no advert where there are none: then `next` follows at once. One that was closed early still
// earns nothing.
void WatchAdvertIfAny(Action next);
bool IsAdvertReady();  // so that a button can say what it leads to

// Asks whether the player wants so many coins for an advert, and pays them. `onEarned` is called before the balance is
// shown anew. The scene needs a CommonPopup.
void OfferCoins(int coins, Action onEarned);

}  // namespace game
