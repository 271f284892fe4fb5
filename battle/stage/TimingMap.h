#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// A stage to which a song moves on while it is played.
struct TimingMap {
    float time = 0;     // seconds of the music
    std::string mapId;  // its template stands under this name in assets/maps
    Ref<Object> map;    // or itself: there once it is loaded, and inactive until its time has come
};

}  // namespace game
