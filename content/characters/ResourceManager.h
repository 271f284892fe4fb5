#pragma once

#include <string>
#include <vector>

#include "content/characters/CharacterResourceCollection.h"

namespace game {

// The characters of all roles. A newer one can come from a server.
class ResourceManager : public Asset {
public:
    Shared<CharacterResourceCollection> boyfriends, girlfriends, opponents;
    std::string assetUrl;  // only noted: a newer one comes from RESOURCE_MANAGER_BUNDLE_URL

    CharacterResourceSet Boyfriends() const { return boyfriends->Resources(); }
    CharacterResourceSet Girlfriends() const { return girlfriends->Resources(); }
    CharacterResourceSet Opponents() const { return opponents->Resources(); }
    bool HasBoyfriends() const { return boyfriends != nullptr; }
    bool HasGirlfriends() const { return girlfriends != nullptr; }
    bool HasOpponents() const { return opponents != nullptr; }

    std::vector<Shared<CharacterResource>> SelectedCharacters() const;  // of all three roles, each id once

    // Yields the newer one as a LoadedObjectResult; nothing while RESOURCE_MANAGER_BUNDLE_URL is empty.
    static Routine LoadRemoteResourceManager();
};

}  // namespace game
