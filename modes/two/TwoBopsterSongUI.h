#pragma once

#include "menus/songs/SongUI.h"

namespace game {

// A row of songs for two: before the play, the players choose who sings which part.
class TwoBopsterSongUI : public SongUI {
public:
    Ref<Image> character1, character2;  // who sings against whom

    void SetInfo(std::string number, Shared<Song> song, int stars, int adsRemaining, bool favourite, bool unlocked,
                 int totalAds, ListSongController* list) override;
    void StartPlaySong(Shared<Song> chosen) { StartAfterAnswer(std::move(chosen)); }

protected:
    void OnEnable() override;
    void StartPlay(Shared<Song> chosen, Shared<WayOut> way) override;

private:
    void ShowFaces() const;
};

}  // namespace game
