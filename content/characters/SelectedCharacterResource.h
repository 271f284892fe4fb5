#pragma once

#include <string_view>

#include "content/characters/ResourceManager.h"
#include "content/characters/SelectedCharacter.h"
#include "core/Singleton.h"

namespace game {

// The characters that the player has chosen, one for each role.
class SelectedCharacterResource : public Singleton<SelectedCharacterResource> {
public:
    Shared<ResourceManager> resourceManager;
    Shared<CharacterResourceCollection> boyfriends, girlfriends, opponents;

    void Init() {}  // Instance().Init() makes it

    Shared<SelectedCharacter> Boyfriend();
    Shared<SelectedCharacter> Girlfriend();
    Shared<SelectedCharacter> Opponent();
    void SetBoyfriend(Shared<SelectedCharacter> selected);
    void SetGirlfriend(Shared<SelectedCharacter> selected);
    void SetOpponent(Shared<SelectedCharacter> selected);

    Shared<CharacterResourceCollection> GetCollection(std::string_view name) const;  // throws when there is none

    // Chooses one for the player; -1 for any but the first. False when there is nothing to choose from.
    bool RandomBoyfriendSelect(int index);
    bool RandomGirlfriendSelect(int index);
    bool RandomOPSelect(int index);

    void LoadResourceManager();
    Routine LoadResourceManagerCor();
    void DeleteAllDownloadedAssetFiles();

protected:
    void OnInstanceCreated() override;
    void OnStart() override;
};

}  // namespace game
