#pragma once

#include "content/characters/CharacterConfig.h"
#include "engine/animation/Animator.h"
#include "engine/interface/Image.h"
#include "engine/storage/Template.h"

namespace game {

// A character with its songs. The object is active from the start; only its container is hidden.
class CharacterDetailUI : public Component {
public:
    static inline Ref<CharacterDetailUI> ins;  // that of the scene

    int charId = -1;  // the position of the one that is shown
    Ref<Image> icon;
    Ref<Animator> singer;  // sings when it is tapped; it and the icon may be absent
    Ref<Object> container, listSongContainer;
    Shared<Template> songUIPrefab;  // with a CharacterTestSongUI

    void Show(int position, const CharacterData& character);
    void Hide() { container->SetActive(false); }
    void Sing();

protected:
    void OnCreate() override { ins = this; }

private:
    void ShowSongs();

    CharacterData shown_;
};

}  // namespace game
