#include "content/characters/CharacterConfig.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {

const std::vector<int>& CharacterData::GetInstOffsets(std::string_view songId) const {
    const auto own = std::ranges::find(instOffsets, songId, &CharacterSongData::songId);
    return own == instOffsets.end() ? commonInstOffsets : own->instOffsets;
}

DESCRIBE(CharacterSongData, FIELDS(songId, instOffsets))
DESCRIBE(CharacterData, FIELDS(characterID, characterIcon, voices, commonInstOffsets, instOffsets, songIds))
DESCRIBE(CharacterConfig, BASE(Asset) FIELDS(characterData))

}  // namespace game
