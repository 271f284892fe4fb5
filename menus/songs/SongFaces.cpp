#include "menus/songs/SongFaces.h"

#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"

namespace game {

SongFaces SongFaces::Of(const Song& song) {
    const IPlayerDataStore& store = ServiceRegistry::Instance().UserDataStorage();
    auto& chosen = SelectedCharacterResource::Instance();
    const auto mine = store.IsCustomCharacterInUse() ? chosen.Boyfriend()->resource->Icon() : nullptr;
    const auto theirs = store.IsCustomOpponentInUse() ? chosen.Opponent()->resource->Icon() : nullptr;
    return {mine ? mine : song.myCharacterIcon, theirs ? theirs : song.opCharacterIcon};
}

}  // namespace game
