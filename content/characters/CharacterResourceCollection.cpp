/*
 * Picks out the characters of a role that are still to be unlocked. Both queries share one test,
 * so they can't disagree about a character.
 */
#include "content/characters/CharacterResourceCollection.h"

#include <algorithm>

#include "content/profile/PlayerSaveData.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

// Keeps only a view of the prefix, so the test must not outlive the caller's text. Each entry is
// read without a null test: gaps must be closed before. An id with "default-" anywhere in it never
// counts as locked.
auto IsLockedUnlockable(std::string_view rolePrefix) {
    return [rolePrefix](const Shared<CharacterResource>& character) {
        return character->CanUnlockByAds() && character->Id().find("default-") == std::string::npos &&
               !PlayerSaveData::IsItemUnlocked(rolePrefix, character->Id());
    };
}

}  // namespace

std::vector<Shared<CharacterResource>> CharacterResourceCollection::GetLockedUnlockableCharacters(
    std::string_view rolePrefix) const {
    std::vector<Shared<CharacterResource>> locked;
    std::ranges::copy_if(characterResources, std::back_inserter(locked), IsLockedUnlockable(rolePrefix));
    return locked;
}

bool CharacterResourceCollection::HasLockedUnlockableCharacter(std::string_view rolePrefix) const {
    return std::ranges::any_of(characterResources, IsLockedUnlockable(rolePrefix));
}

DESCRIBE(CharacterResourceCollection, BASE(Asset) FIELDS(characterResources))

}  // namespace game
