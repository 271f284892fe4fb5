#pragma once

#include <string_view>

#include "core/Game.h"

namespace game {

// Whether somebody who makes the game presses this key, with Ctrl: alone, keys play lanes and write words. Players have
// no such keys.
bool IsMakersKeyDown(std::string_view key);

}  // namespace game
