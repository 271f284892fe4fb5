#pragma once

#include <string_view>

#include "battle/stage/MapData.h"
#include "content/songs/Song.h"

namespace game {

class GameController;

// Brings stage and song of a play together. The player may have chosen another stage for the song, and another song for
// the stage, each for one play. It is there while the play is loaded; what it finds is in the play's mapData.
class StageLoading {
public:
    explicit StageLoading(GameController& play) : play_(play) {}

    // --- In this order
    Routine Load(Shared<Song> song);  // mapData stays absent when there is no stage
    Routine UseChosenStage();
    Routine UseChosenSong(Shared<Song> played);  // which it changes into that
    void AddEvents();
    void Finish();  // once the tempo of the song is known

    Ref<Object> intro;    // that came with a download: in place of the stage's own
    Ref<MapData> ofSong;  // until the end, when another one is shown: it lends its singers

    static void LogTime(std::string_view what);  // since the player has chosen the song

private:
    void PlaceIntro(const Song& song);
    void FitToSong();

    GameController& play_;
    Shared<AudioClip> music_;  // that the stage was made for
};

}  // namespace game
