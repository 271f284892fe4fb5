#pragma once

#include "content/characters/CharacterConfig.h"

namespace game {

// Lets a character sing one tone of a menu: the next one of a little tune, which every character goes on with.
void SingNextTone(const CharacterData& character);

}  // namespace game
