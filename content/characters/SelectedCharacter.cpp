/*
 * Ties a character to its role's default id, and turns a failed load into a routine that simply
 * ends.
 */
#include "content/characters/SelectedCharacter.h"

#include "content/profile/PlayerDataStore.h"

namespace game {
namespace {

// Owns the inner routine, which thus lives as long as this one. Waits and loaded objects are
// passed on; the first failure ends it unseen.
Routine UntilItFails(Routine load) {
    while (load.Advance() && !load.Current<LoadFailedResult>()) co_yield load.Current();
}

}  // namespace

Shared<SelectedCharacter> SelectedCharacter::ForBoyfriend(Shared<CharacterResource> resource) {
    return std::make_shared<SelectedCharacter>(std::move(resource), IPlayerDataStore::DEFAULT_CHARACTER);
}
Shared<SelectedCharacter> SelectedCharacter::ForGirlfriend(Shared<CharacterResource> resource) {
    return std::make_shared<SelectedCharacter>(std::move(resource), IPlayerDataStore::DEFAULT_GIRLFRIEND);
}
Shared<SelectedCharacter> SelectedCharacter::ForOpponent(Shared<CharacterResource> resource) {
    return std::make_shared<SelectedCharacter>(std::move(resource), IPlayerDataStore::DEFAULT_OPPONENT);
}

// The resource is asked at once, not at the first step, so the routine doesn't read this object
// later.
Routine SelectedCharacter::LoadModel(Component& host) const { return UntilItFails(resource->LoadModel(host)); }

}  // namespace game
