/*
 * Joins the characters of all roles into one list, and starts the download of a newer set of
 * roles. Joining reads all three collections without a test, so each must be there.
 */
#include "content/characters/ResourceManager.h"

#include <algorithm>

#include "content/loading/CloudBundleLoader.h"
#include "core/GameConstants.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"

namespace game {

std::vector<Shared<CharacterResource>> ResourceManager::SelectedCharacters() const {
    // A copy, so that adding to it leaves the role's own list as it was.
    std::vector<Shared<CharacterResource>> characters = boyfriends->characterResources;
    for (const CharacterResourceSet& others : {Girlfriends(), Opponents()}) {
        for (const auto& character : others) {
            const auto isSame = [&](const auto& other) { return other->Id() == character->Id(); };
            // Boyfriends a, b and girlfriends b, c give a, b, c: the record met first stands for
            // its id.
            if (std::ranges::none_of(characters, isSame)) characters.push_back(character);
        }
    }
    return characters;
}

Routine ResourceManager::LoadRemoteResourceManager() {
    const std::string& url = GameConstants::RESOURCE_MANAGER_BUNDLE_URL;
    const auto logType = [](const LoadedObjectResult&) { Log::Info("ResourceManager"); };
    // A routine without steps: who advances it gets no result, not even a failure.
    if (url.empty()) return {};
    return CloudBundleLoader(url, "resourceManager", CloudBundleLoader::largestList).Load<ResourceManager>(logType);
}

DESCRIBE(ResourceManager, BASE(Asset) FIELDS(boyfriends, girlfriends, opponents, assetUrl))

}  // namespace game
