#pragma once

#include "core/Game.h"
#include "engine/base/Color.h"
#include "engine/objects/Asset.h"

namespace game {

// A tint for characters, and how long it takes to change to it.
struct ZrbColor : Asset, Color {
    float time = 0;  // seconds
};

}  // namespace game
