#include "modes/singertest/CharacterTestSongUI.h"

#include "common/AdvertOffers.h"
#include "engine/objects/Describe.h"
#include "modes/singertest/CharacterUnlocks.h"

namespace game {

void CharacterTestSongUI::SetInfo(std::string number, Shared<Song> shown, int stars, int adsRemaining, bool favourite,
                                  bool unlocked, int totalAds, ListSongController* list) {
    SongUI::SetInfo(std::move(number), std::move(shown), stars, adsRemaining, favourite, unlocked, totalAds, list);
    if (highScore) highScore->RefreshInfo(gameMode, currentTestCharacter.ScoreKey(songID));
}

void CharacterTestSongUI::ShowPrice() {
    if (!song) return;
    ShowUnlockState(CharacterUnlocks::IsOpen(*song, currentTestCharacter),
                    CharacterUnlocks::AdvertsRemaining(*song, currentTestCharacter));
}

void CharacterTestSongUI::WatchAdToUnlock(Shared<Song> locked, Shared<WayOut> way) {
    WatchAdvert([row = Ref(*this), character = currentTestCharacter, locked, way] {
        CharacterUnlocks::CountAdvert(*locked, character);
        if (!row) return;
        row->ShowPrice();
        row->StartPlay(locked, way);
    });
}

DESCRIBE(CharacterTestSongUI, BASE(SongUI))

}  // namespace game
