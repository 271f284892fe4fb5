#include "modes/two/TwoBopsterSongUI.h"

#include "engine/objects/Describe.h"
#include "menus/songs/SongFaces.h"
#include "modes/two/Face.h"
#include "modes/two/TwoBopsterSongUIDetail.h"

namespace game {

void TwoBopsterSongUI::SetInfo(std::string number, Shared<Song> shown, int stars, int adsRemaining, bool favourite,
                               bool unlocked, int totalAds, ListSongController* list) {
    SongUI::SetInfo(std::move(number), shown, stars, adsRemaining, favourite, unlocked, totalAds, list);
    ShowFaces();
}

void TwoBopsterSongUI::OnEnable() {
    if (song) ShowFaces();  // the player may come back from the choice of another
}

void TwoBopsterSongUI::ShowFaces() const {
    const SongFaces faces = SongFaces::Of(*song);
    ShowFace(*character1, faces.player);
    ShowFace(*character2, faces.opponent);
}

void TwoBopsterSongUI::StartPlay(Shared<Song> chosen, Shared<WayOut>) {
    TwoBopsterSongUIDetail::ins->Show(*this, std::move(chosen));
}

DESCRIBE(TwoBopsterSongUI, BASE(SongUI) FIELDS(character1, character2))

}  // namespace game
