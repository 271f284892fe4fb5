#pragma once

#include <string>

#include "core/GameMode.h"

namespace game {

// A song of the catalogue.
struct Song {
    std::string id;                // the key of its scores and unlocks, and the name of its files
    std::string fileId;            // the name of its sound files, when it is another one
    bool isIncludeInBuild = true;  // its stage comes with the game; others are downloaded
    SongUnlockType unlockType = SongUnlockType::BY_ADS;
};

}  // namespace game
