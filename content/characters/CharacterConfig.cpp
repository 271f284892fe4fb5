#include "content/characters/CharacterConfig.h"

#include <algorithm>

#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

namespace game {

const std::vector<int>& CharacterData::GetInstOffsets(std::string_view songId) const {
    const auto own = std::ranges::find(instOffsets, songId, &CharacterSongData::songId);
    return own == instOffsets.end() ? commonInstOffsets : own->instOffsets;
}

std::string CharacterData::ScoreKey(std::string_view songId) const { return Format("{0}_{1}", characterID, songId); }

CharacterData CharacterConfig::Chosen() {
    const auto all = Resources::Load<CharacterConfig>("CharacterConfig");
    const int last = static_cast<int>(all->characterData.size()) - 1;
    const int chosen = std::clamp(LevelController::ins->currentCharacterIndex, 0, last);
    return all->characterData[static_cast<std::size_t>(chosen)];
}

DESCRIBE(CharacterSongData, FIELDS(songId, instOffsets))
DESCRIBE(CharacterData, FIELDS(characterID, characterIcon, voices, commonInstOffsets, instOffsets, songIds))
DESCRIBE(CharacterConfig, BASE(Asset) FIELDS(characterData))

}  // namespace game
