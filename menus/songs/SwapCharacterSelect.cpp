#include "menus/songs/SwapCharacterSelect.h"

#include "common/AdvertOffers.h"
#include "core/analytics/GameEventTrackers.h"
#include "engine/objects/Describe.h"
#include "menus/songs/SongFaces.h"
#include "ui/ImageUtil.h"

namespace game {

void SwapCharacterSelect::Init(Shared<Song> song) {
    song_ = std::move(song);
    ShowIcons();
    Select(false);
}

void SwapCharacterSelect::OnEnable() {
    if (song_) ShowIcons();  // the player may come back from the choice of another
}

void SwapCharacterSelect::ShowIcons() const {
    const SongFaces faces = SongFaces::Of(*song_);
    ShowIcon(*char1Image, faces.player);
    ShowIcon(*char2Image, faces.opponent);
}

void SwapCharacterSelect::ShowIcon(Image& image, const Shared<Sprite>& icon) const {
    image.sprite = icon ? icon : noIcon;  // never that of the song before
    ImageUtil::FitHeightToSprite(image);
}

void SwapCharacterSelect::SelectChar1() { Select(false); }

void SwapCharacterSelect::SelectChar2() {
    if (song_->IsSwapCharacterUnlocked()) return Select(true);
    WatchAdvert([self = Ref(this), song = song_] {
        song->UnlockSwapCharacter();
        if (self && self->song_->id == song->id) self->Select(true);
        GameEventTrackers::Instance().customGameEvent.OnCustomEvent("SwapCharacter:Unlock:" + song->id);
    });
}

void SwapCharacterSelect::SwapCharacter() { isSwapCharacter ? SelectChar1() : SelectChar2(); }

void SwapCharacterSelect::Select(bool opponent) {
    isSwapCharacter = opponent;
    gSelect1->SetActive(!opponent);
    gSelect2->SetActive(opponent);
    gLockChar2->SetActive(!song_->IsSwapCharacterUnlocked());
}

DESCRIBE(SwapCharacterSelect, BASE(Component) FIELDS(char1Image, char2Image, noIcon, gSelect1, gSelect2, gLockChar2)
                                  HANDLERS(SelectChar1, SelectChar2, SwapCharacter))

}  // namespace game
