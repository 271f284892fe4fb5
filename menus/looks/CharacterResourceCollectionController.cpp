#include "menus/looks/CharacterResourceCollectionController.h"

#include <algorithm>

#include "battle/characters/Character.h"
#include "content/characters/SelectedCharacterResource.h"
#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

namespace game {

Routine CharacterResourceCollectionController::Initialize() {
    ClearCells();
    const std::string name = collectionResourcePath.substr(collectionResourcePath.rfind('/') + 1);
    currentCollection = SelectedCharacterResource::Instance().GetCollection(name);
    int position = 0;
    for (const Shared<CharacterResource>& character : currentCollection->Resources()) {
        CharacterSelectCell& cell = AddCell(*characterResourcePrefab);
        cell.coin = PriceOf(*character, position++);
        cell.Show(character);
    }
    co_yield CharacterSelect::Initialize();
}

// Every few characters, one is sold for coins, and each of these costs more than the one before.
int CharacterResourceCollectionController::PriceOf(const CharacterResource& character, int position) {
    const int step = GameConstants::CHARACTER_UNLOCK_COIN_STEP_CHARACTERS;
    const bool isSold = GameConstants::IS_COIN_SYSTEM_ENABLED >= 1 && character.CanUnlockByAds() && step >= 1;
    if (!isSold || position == 0 || position % step != 0) return 0;
    return std::max(GameConstants::CHARACTER_UNLOCK_COIN_BASE +
                        GameConstants::CHARACTER_UNLOCK_COIN_STEP * (position - step) / step,
                    0);
}

std::string CharacterResourceCollectionController::EventOnlyText() const {
    return Translated("This character is received from event only!");
}

void CharacterResourceCollectionController::OnPreviewCreated(Object& preview) {
    auto character = preview.Get<Character>();
    if (character && character->footTranform) character->SetPosition(tCharacterShow->WorldPosition());
}

void CharacterResourceCollectionController::UseCell(CharacterSelectCell& cell) {
    CharacterSelect::UseCell(cell);
    auto& chosen = SelectedCharacterResource::Instance();
    const Shared<CharacterResource> character = cell.CharacterResource();
    if (IsBoyfriendList()) chosen.SetBoyfriend(SelectedCharacter::ForBoyfriend(character));
    if (IsGirlfriendList()) chosen.SetGirlfriend(SelectedCharacter::ForGirlfriend(character));
    if (IsOpponentList()) chosen.SetOpponent(SelectedCharacter::ForOpponent(character));
}

void CharacterResourceCollectionController::UnlockSelected() {
    CharacterSelect::UnlockSelected();
    if (tCharacterShow->Children().empty()) OnCellClick(*currentCell);  // until now, only its icon was shown
}

void CharacterResourceCollectionController::ClearCollection() { Resources::ReleaseUnused(); }

DESCRIBE(CharacterResourceCollectionController,
         BASE(CharacterSelect) FIELDS(characterResourcePrefab, collectionResourcePath) HANDLERS(ClearCollection))

}  // namespace game
