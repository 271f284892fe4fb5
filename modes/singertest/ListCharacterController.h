#pragma once

#include "content/characters/CharacterConfig.h"
#include "engine/storage/Template.h"

namespace game {

// Lists all characters that can be tried. Some are open from the start.
class ListCharacterController : public Component {
public:
    Shared<CharacterConfig> characterConfig;
    Shared<Template> itemPrefab;  // with a CharacterItemUI
    Ref<Object> container;
    bool isLoaded = false;

    void LoadListCharacter();  // once
    void UnlockCharacterDefault();
};

}  // namespace game
