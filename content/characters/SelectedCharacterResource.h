#pragma once

#include <string_view>

#include "content/characters/ResourceManager.h"
#include "content/characters/SelectedCharacter.h"
#include "core/Singleton.h"

namespace game {

// The characters that the player can choose from, and has chosen: one for each role.
class SelectedCharacterResource : public Singleton<SelectedCharacterResource> {
public:
    Shared<ResourceManager> resourceManager;
    Shared<CharacterResourceCollection> boyfriends, girlfriends, opponents;

    void Init() {}  // Instance().Init() makes it

    // With an EmptyCharacterResource when the chosen one is not there.
    Shared<SelectedCharacter> Boyfriend();
    Shared<SelectedCharacter> Girlfriend();
    Shared<SelectedCharacter> Opponent();
    void SetBoyfriend(Shared<SelectedCharacter> selected) { boyfriendSelection_ = std::move(selected); }
    void SetGirlfriend(Shared<SelectedCharacter> selected) { girlfriendSelection_ = std::move(selected); }
    void SetOpponent(Shared<SelectedCharacter> selected) { opponentSelection_ = std::move(selected); }

    Shared<CharacterResourceCollection> GetCollection(std::string_view name) const;  // throws when there is none

    // Chooses one for the player; -1 for any but the first. False when there is nothing to choose from.
    bool RandomBoyfriendSelect(int index);
    bool RandomGirlfriendSelect(int index);
    bool RandomOPSelect(int index);

    // Brings newer characters from the server, if there are any. Happens at the start, and whenever remote values come.
    void LoadResourceManager();
    Routine LoadResourceManagerCor();
    void DeleteAllDownloadedAssetFiles();

protected:
    void OnInstanceCreated() override;
    void OnStart() override;

private:
    void Adopt(Shared<ResourceManager> newer);
    void LeaveOutMissing();

    Shared<SelectedCharacter> boyfriendSelection_, girlfriendSelection_, opponentSelection_;  // once asked for
    Routine refresh_;
};

}  // namespace game
