#pragma once

#include <string>

#include "content/characters/CharacterResource.h"

namespace game {

// The character that plays a role.
struct SelectedCharacter {
    Shared<CharacterResource> resource;
    std::string roleDefaultId;  // of the character that the game has for the role

    static Shared<SelectedCharacter> ForBoyfriend(Shared<CharacterResource> resource);
    static Shared<SelectedCharacter> ForGirlfriend(Shared<CharacterResource> resource);
    static Shared<SelectedCharacter> ForOpponent(Shared<CharacterResource> resource);

    // As that of the resource, but it just ends when there is no such character: the stage then keeps its own.
    Routine LoadModel(Component& host) const;
    bool IsVoiceEnabled() const { return resource->IsVoiceEnabled(); }
};

}  // namespace game
