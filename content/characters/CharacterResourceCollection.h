#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/characters/CharacterResource.h"

namespace game {

// All characters of one role.
class CharacterResourceCollection : public Asset {
public:
    // The beginnings of the keys that a role has in the preferences.
    static constexpr std::string_view BF_PREFIX = "";
    static constexpr std::string_view GF_PREFIX = "GF-";
    static constexpr std::string_view OP_PREFIX = "OP-";

    std::vector<Shared<CharacterResource>> characterResources;

    // Those that the player can still unlock, by adverts or coins.
    std::vector<Shared<CharacterResource>> GetLockedUnlockableCharacters(std::string_view rolePrefix) const;
    bool HasLockedUnlockableCharacter(std::string_view rolePrefix) const;
};

}  // namespace game
