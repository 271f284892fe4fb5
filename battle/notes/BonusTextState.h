#pragma once

#include "core/Game.h"

namespace game {

// How well a note was hit.
enum class BonusTextState { PERFECT = 0, GOOD = 1, COOL = 2, BAD = 3 };

}  // namespace game
