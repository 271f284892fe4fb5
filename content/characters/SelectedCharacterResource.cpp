#include "content/characters/SelectedCharacterResource.h"

#include <algorithm>
#include <stdexcept>

#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/remote/RemoteConfig.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

namespace game {
namespace {

// Never returns null: an unknown id gives a resource that fails to load. Of several records with
// one id, the first is taken.
Shared<CharacterResource> Find(const CharacterResourceCollection& collection, const std::string& id) {
    const auto characters = collection.Resources();
    const auto found = std::ranges::find(characters, id, [](const auto& character) { return character->Id(); });
    return found == characters.end() ? EmptyCharacterResource::Default() : *found;
}

// Keeps the asset that is there when there is none at the path.
template <class T>
void LoadBuiltIn(Shared<T>& asset, std::string_view path) {
    // The fields start with empty collections, so they stay usable even if nothing is found.
    if (auto found = Resources::Load<T>(path)) asset = std::move(found);
}

// A record that can't be read was logged, and has left a gap. Whoever looks through the lists needs no test.
void CloseGaps(CharacterResourceCollection& collection) { std::erase(collection.characterResources, nullptr); }

IPlayerDataStore& Stored() { return ServiceRegistry::Instance().UserDataStorage(); }

// What was chosen before, or else the character with that id.
Shared<SelectedCharacter> Choice(Shared<SelectedCharacter>& selection, const auto& forRole,
                                 const CharacterResourceCollection& collection, const std::string& id) {
    // The id counts only while nothing is selected. A later change of the stored id therefore
    // shows only after the selection was cleared.
    if (!selection) selection = forRole(Find(collection, id));
    return selection;
}

// Only stores the id. The callers clear their selection first, so that the next request looks up
// the new id.
bool RandomSelect(const CharacterResourceCollection& collection, std::string_view rolePrefix, int index) {
    const auto characters = collection.Resources();
    const int count = static_cast<int>(characters.size());
    // With one character or none, the stored id stays as it is.
    if (count <= 1) return false;
    // Must come before the remainder: -1 % 5 is -1 in C++, which is no place in the list. An index
    // of 7 among 5 characters takes 7 % 5 = 2, the third one.
    if (index < 0) index = Random::Range(1, count);
    Stored().SetInUseId(rolePrefix, characters[index % count]->Id());
    return true;
}

}  // namespace

void SelectedCharacterResource::OnInstanceCreated() {
    LoadBuiltIn(resourceManager, "characters/ResourceManager");
    LoadBuiltIn(boyfriends, "characters/collections/boyfriends");
    LoadBuiltIn(girlfriends, "characters/collections/girlfriends");
    LoadBuiltIn(opponents, "characters/collections/opponents");
    // The loop copies pointers, not collections, so the gaps are closed in the shared lists
    // themselves.
    for (const auto& collection : {boyfriends, girlfriends, opponents}) CloseGaps(*collection);
}

void SelectedCharacterResource::OnStart() {
    LoadResourceManager();
    // Without a RemoteConfig at this moment, only the load above takes place.
    if (RemoteConfig::ins) {
        RemoteConfig::ins->onRemoteConfigLoad.Add(*this, &SelectedCharacterResource::LoadResourceManager);
    }
}

Shared<SelectedCharacter> SelectedCharacterResource::Boyfriend() {
    return Choice(boyfriendSelection_, SelectedCharacter::ForBoyfriend, *boyfriends, Stored().GetInUseCharacterId());
}
Shared<SelectedCharacter> SelectedCharacterResource::Girlfriend() {
    return Choice(girlfriendSelection_, SelectedCharacter::ForGirlfriend, *girlfriends,
                  Stored().GetInUseGirlfriendId());
}
Shared<SelectedCharacter> SelectedCharacterResource::Opponent() {
    return Choice(opponentSelection_, SelectedCharacter::ForOpponent, *opponents, Stored().GetInUseOpponentId());
}

Shared<CharacterResourceCollection> SelectedCharacterResource::GetCollection(std::string_view name) const {
    for (const auto& collection : {boyfriends, girlfriends, opponents}) {
        // Compares the name of the asset, not that of the field or role; the first match wins.
        if (collection->name == name) return collection;
    }
    throw std::invalid_argument("could not get collection from name: " + std::string(name));
}

bool SelectedCharacterResource::RandomBoyfriendSelect(int index) {
    // Cleared even if the call below returns false; the next Boyfriend() then looks up the id that
    // was stored before.
    boyfriendSelection_ = nullptr;
    return RandomSelect(*boyfriends, CharacterResourceCollection::BF_PREFIX, index);
}
bool SelectedCharacterResource::RandomGirlfriendSelect(int index) {
    girlfriendSelection_ = nullptr;
    return RandomSelect(*girlfriends, CharacterResourceCollection::GF_PREFIX, index);
}
bool SelectedCharacterResource::RandomOPSelect(int index) {
    opponentSelection_ = nullptr;
    return RandomSelect(*opponents, CharacterResourceCollection::OP_PREFIX, index);
}

void SelectedCharacterResource::LoadResourceManager() {
    // Stopping the old routine first also keeps two refreshes started here from running side by
    // side.
    StopRoutine(refresh_);  // its address may be out of date
    refresh_ = StartRoutine(LoadResourceManagerCor());
}

Routine SelectedCharacterResource::LoadResourceManagerCor() {
    Routine load = ResourceManager::LoadRemoteResourceManager();
    while (load.Advance()) {
        if (const auto* loaded = load.Current<LoadedObjectResult>()) {
            // Adopted before the result is passed on, so whoever waits for it already finds the
            // new lists. An object of another type becomes null in the cast, and Adopt ignores it.
            Adopt(std::dynamic_pointer_cast<ResourceManager>(loaded->Object));
        }
        co_yield load.Current();
    }
}

void SelectedCharacterResource::Adopt(Shared<ResourceManager> newer) {
    // All or nothing: a set that lacks one role is dropped whole, and the present lists stay.
    if (!newer || !newer->HasBoyfriends() || !newer->HasGirlfriends() || !newer->HasOpponents()) return;
    // Done before the fields change, so no reader meets a null record in the new lists.
    for (const auto& collection : {newer->boyfriends, newer->girlfriends, newer->opponents}) CloseGaps(*collection);
    resourceManager = newer;
    boyfriends = newer->boyfriends;
    girlfriends = newer->girlfriends;
    opponents = newer->opponents;
    for (auto* selection : {&boyfriendSelection_, &girlfriendSelection_, &opponentSelection_}) {
        // It may have been missing until now.
        if (*selection && std::dynamic_pointer_cast<EmptyCharacterResource>((*selection)->resource)) {
            *selection = nullptr;
        }
    }
}

void SelectedCharacterResource::DeleteAllDownloadedAssetFiles() {
    // Reaches only records in the present lists, not those of lists that were replaced. A record
    // listed under two roles is asked twice.
    for (const auto& collection : {boyfriends, girlfriends, opponents}) {
        for (const auto& character : collection->Resources()) character->DeleteDownloadedFile();
    }
}

// The selections and the refresh routine are left out: they belong to the running game, not to the
// described data.
DESCRIBE(SelectedCharacterResource, BASE(Component) FIELDS(resourceManager, boyfriends, girlfriends, opponents))

}  // namespace game
