#pragma once

#include <ranges>
#include <string_view>
#include <vector>

#include "content/characters/CharacterResource.h"

namespace game {

// A list of characters to look through. It copies nothing, and so shows every later change of the list.
using CharacterResourceSet = std::ranges::ref_view<const std::vector<Shared<CharacterResource>>>;

// All characters of one role, in the order in which they are shown. The first one is the role's default.
class CharacterResourceCollection : public Asset {
public:
    // The beginnings of the keys that a role has in the preferences.
    static constexpr std::string_view BF_PREFIX = "";
    static constexpr std::string_view GF_PREFIX = "GF-";
    static constexpr std::string_view OP_PREFIX = "OP-";

    std::vector<Shared<CharacterResource>> characterResources;

    CharacterResourceSet Resources() const { return characterResources; }

    // Those that the player can still unlock, by adverts or coins.
    std::vector<Shared<CharacterResource>> GetLockedUnlockableCharacters(std::string_view rolePrefix) const;
    bool HasLockedUnlockableCharacter(std::string_view rolePrefix) const;
};

}  // namespace game
