#pragma once

#include "content/characters/CharacterConfig.h"
#include "content/songs/Song.h"

namespace game {

// In the character test, each character is unlocked by itself, and each of its songs for it alone.
class CharacterUnlocks {
public:
    static void Unlock(const CharacterData& character);  // with its first song
    static bool IsOpen(const Song& song, const CharacterData& character);
    static int AdvertsRemaining(const Song& song, const CharacterData& character);
    static void CountAdvert(const Song& song, const CharacterData& character);  // the player is told when it opens
};

}  // namespace game
