#pragma once

#include "content/characters/CharacterResource.h"

namespace game {

// A thing that replaces a piece of the battle's look. Its template can be of any kind.
class CustomObjectResource : public CharacterResource {
public:
    Routine LoadModel(Component& host) override;
};

class TouchEffectResource : public CustomObjectResource {};
class ComboTextResource : public CustomObjectResource {};

}  // namespace game
