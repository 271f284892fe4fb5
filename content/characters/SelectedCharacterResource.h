#pragma once

#include <string_view>

#include "content/characters/ResourceManager.h"
#include "content/characters/SelectedCharacter.h"
#include "core/Singleton.h"

namespace game {

// The characters that the player can choose from, and has chosen: one for each role.
class SelectedCharacterResource : public Singleton<SelectedCharacterResource> {
public:
    Shared<ResourceManager> resourceManager = std::make_shared<ResourceManager>();
    Shared<CharacterResourceCollection> boyfriends = std::make_shared<CharacterResourceCollection>();
    Shared<CharacterResourceCollection> girlfriends = std::make_shared<CharacterResourceCollection>();
    Shared<CharacterResourceCollection> opponents = std::make_shared<CharacterResourceCollection>();

    void Init() {}  // Instance().Init() makes it

    // With an EmptyCharacterResource when the chosen one is not there.
    Shared<SelectedCharacter> Boyfriend();
    Shared<SelectedCharacter> Girlfriend();
    Shared<SelectedCharacter> Opponent();
    void SetBoyfriend(Shared<SelectedCharacter> selected) { boyfriendSelection_ = std::move(selected); }
    void SetGirlfriend(Shared<SelectedCharacter> selected) { girlfriendSelection_ = std::move(selected); }
    void SetOpponent(Shared<SelectedCharacter> selected) { opponentSelection_ = std::move(selected); }

    Shared<CharacterResourceCollection> GetCollection(std::string_view name) const;  // throws when there is none

    // Chooses one for the player, counting around; -1 for any but the first. False when there is nothing to choose
    // from.
    bool RandomBoyfriendSelect(int index);
    bool RandomGirlfriendSelect(int index);
    bool RandomOPSelect(int index);

    // Brings newer characters from the server, if there are any. Happens at the start, and whenever remote values come.
    void LoadResourceManager();
    Routine LoadResourceManagerCor();  // the same, for who waits for it

    void DeleteAllDownloadedAssetFiles();

protected:
    void OnInstanceCreated() override;
    void OnStart() override;

private:
    void Adopt(Shared<ResourceManager> newer);  // unless it lacks a role

    Shared<SelectedCharacter> boyfriendSelection_, girlfriendSelection_, opponentSelection_;  // once asked for
    Routine refresh_;
};

}  // namespace game
