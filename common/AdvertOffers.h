#pragma once

#include "core/Game.h"

namespace game {

// What the player gets for watching an advert.

// Shows one that earns something. When there is none, or it was closed early, the player is told so, and `onNothing` is
// called. The scene may have changed by then.
void WatchAdvert(Action onEarned, Action onNothing = {});

// Asks whether the player wants so many coins for an advert, and pays them. `onEarned` is called before the balance is
// shown anew. The scene needs a CommonPopup.
void OfferCoins(int coins, Action onEarned);

}  // namespace game
