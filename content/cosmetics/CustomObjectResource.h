#pragma once

#include "content/characters/CharacterResource.h"

namespace game {

// A thing that replaces a piece of the battle's look, described like a character. Its template can be of any kind. This
// class itself stands for health bars:
//
//     <CustomObjectResource id="candy" iconSprite="healthbars/avatars/candy" prefabFolder="healthbars/prefabs"/>
class CustomObjectResource : public CharacterResource {
public:
    Routine LoadModel(Component& host) override;
};

class TouchEffectResource : public CustomObjectResource {};  // what a hit looks like
class ComboTextResource : public CustomObjectResource {};    // what tells how good a hit was

}  // namespace game
