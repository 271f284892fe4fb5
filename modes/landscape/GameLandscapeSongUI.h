#pragma once

#include "menus/songs/SongUI.h"

namespace game {

// A song that is played in landscape. Where there is a SelectTapAreaControlMode, that asks the player first.
class GameLandscapeSongUI : public SongUI {
public:
    void StartPlaySong();  // as answered

protected:
    void StartPlay(Shared<Song> song, Shared<WayOut> way) override;

private:
    Shared<Song> asked_;
};

}  // namespace game
