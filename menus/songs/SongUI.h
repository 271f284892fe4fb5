#pragma once

#include <string>

#include "content/songs/Song.h"
#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

class ListSongController;

// A song in a list, with all that the player can do with it. So far only how it is filled.
class SongUI : public Component {
public:
    virtual void SetInfo(std::string number, Shared<Song> song, int stars, int adsRemaining, bool favourite,
                         bool unlocked, int totalAds, ListSongController* list) = 0;
};

}  // namespace game
