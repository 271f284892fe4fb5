#pragma once

#include "content/songs/Song.h"
#include "core/Game.h"

namespace game {

// Who will be seen singing a song: whom the player has chosen for each side, or else the song's own singers.
struct SongFaces {
    Shared<Sprite> player, opponent;

    static SongFaces Of(const Song& song);
};

}  // namespace game
