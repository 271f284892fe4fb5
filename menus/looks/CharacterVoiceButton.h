#pragma once

#include "content/characters/CharacterResource.h"

namespace game {

// Lets the player choose whether a character sings with its own voice.
class CharacterVoiceButton : public Component {
public:
    Ref<Object> gEnable, gDisable;  // how it looks on and off

    void Enable(Shared<CharacterResource> character);  // shows what is chosen for that one
    void OnTogged();                                   // its button

private:
    void ShowState();

    Shared<CharacterResource> resource_;
};

}  // namespace game
