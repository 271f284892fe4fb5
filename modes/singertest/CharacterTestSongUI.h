#pragma once

#include "content/characters/CharacterConfig.h"
#include "menus/songs/SongUI.h"

namespace game {

// A song that a character can sing in its test. Unlocks and best scores are those of this character.
class CharacterTestSongUI : public SongUI {
public:
    CharacterTestSongUI() { gameMode = GameMode::CharacterTest; }

    CharacterData currentTestCharacter;
    void SetCurrentCharacter(const CharacterData& character) { currentTestCharacter = character; }  // before SetInfo

    void SetInfo(std::string number, Shared<Song> song, int stars, int adsRemaining, bool favourite, bool unlocked,
                 int totalAds, ListSongController* list) override;

protected:
    void WatchAdToUnlock(Shared<Song> song, Shared<WayOut> way) override;
    void ShowPrice() override;
};

}  // namespace game
