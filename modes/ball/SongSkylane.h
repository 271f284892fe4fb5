#pragma once

#include "core/Game.h"
#include "engine/objects/Asset.h"
#include "engine/sound/AudioClip.h"

namespace game {

// A song of the shelf, as a file in assets/Songs.
class SongSkylane : public Asset {
public:
    Shared<AudioClip> song;
    int BPM = 0;
    int stars = 0;  // that the player has earned

    void LoadStars();
};

}  // namespace game
