#pragma once

#include "content/songs/Song.h"
#include "core/Game.h"
#include "engine/interface/Image.h"

namespace game {

// Chooses which singer of a song the player is. The opponent's part opens for an advert. Each has the face of whom the
// player has chosen for it, or else that of the song's own singer.
class SwapCharacterSelect : public Component {
public:
    bool isSwapCharacter = false;  // the player sings the opponent's part
    Ref<Image> char1Image, char2Image;
    Shared<Sprite> noIcon;           // shown there for a song that has none
    Ref<Object> gSelect1, gSelect2;  // mark the chosen one
    Ref<Object> gLockChar2;

    void Init(Shared<Song> song);  // chooses the player's part
    void SelectChar1();
    void SelectChar2();
    void SwapCharacter();

protected:
    void OnEnable() override;

private:
    void ShowIcons() const;
    void ShowIcon(Image& image, const Shared<Sprite>& icon) const;
    void Select(bool opponent);

    Shared<Song> song_;
};

}  // namespace game
