#include "modes/singertest/ListCharacterController.h"

#include <algorithm>
#include <utility>

#include "core/GameConstants.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "modes/singertest/CharacterItemUI.h"
#include "modes/singertest/CharacterUnlocks.h"

namespace game {

void ListCharacterController::LoadListCharacter() {
    if (std::exchange(isLoaded, true)) return;
    UnlockCharacterDefault();
    for (int position = 0; const CharacterData& character : characterConfig->characterData) {
        Instantiate(itemPrefab->Root(), container.Get()).Get<CharacterItemUI>()->SetInfo(position++, character);
    }
}

void ListCharacterController::UnlockCharacterDefault() {
    const auto& all = characterConfig->characterData;
    for (const auto& id : Split(GameConstants::DEFAULT_UNLOCKED_CHARACTERS, ',')) {
        const auto character = std::ranges::find(all, id, &CharacterData::characterID);
        if (character != all.end()) CharacterUnlocks::Unlock(*character);
    }
}

DESCRIBE(ListCharacterController, BASE(Component) FIELDS(characterConfig, itemPrefab, container))

}  // namespace game
