#pragma once

#include "menus/songs/SongUI.h"

namespace game {

// A row of songs for two: before the play, the players choose who sings which part.
class TwoBopsterSongUI : public SongUI {
public:
    void StartPlaySong(Shared<Song> chosen) { StartAfterAnswer(std::move(chosen)); }

protected:
    void StartPlay(Shared<Song> chosen, Shared<WayOut> way) override;
};

}  // namespace game
