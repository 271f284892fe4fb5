#pragma once

#include "content/songs/Song.h"

namespace game {

// Songs are locked in each mode by itself, in both directions of its notes together. They open for adverts or for
// coins, as Song::unlockType says.
class SongUnlocks {
public:
    static bool IsOpen(GameMode mode, const Song& song);  // also one that costs nothing
    static int AdvertPrice(const Song& song);
    static int AdvertsRemaining(GameMode mode, const Song& song);  // for a locked song, one or more

    static bool HasCoinsFor(const Song& song);  // if not, the player is told

    // Each of these tells the player when the song opens.
    static void CountAdvert(GameMode mode, const Song& song);   // the player has watched one for it
    static bool BuyWithCoins(GameMode mode, const Song& song);  // whether it is open now; one that was costs nothing
    static void OnOpened(const Song& song);                     // for modes that keep their unlocks in another way
};

}  // namespace game
