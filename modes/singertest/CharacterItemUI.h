#pragma once

#include "content/characters/CharacterConfig.h"
#include "engine/interface/Image.h"

namespace game {

// A character in the list of those that can be tried.
class CharacterItemUI : public Component {
public:
    int id = 0;  // its position
    CharacterData data;
    Ref<Image> icon;
    Ref<Object> iconLock, btnDetail;  // one of them is shown: to unlock it for an advert, or to see its songs

    void SetInfo(int position, const CharacterData& character);
    void UnlockCharacter();
    void ShowCharacterDetail();
    void Sing();

private:
    void ShowLock();
};

}  // namespace game
