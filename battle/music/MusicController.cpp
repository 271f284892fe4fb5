#include "battle/music/MusicController.h"

#include "battle/GameController.h"
#include "engine/objects/Describe.h"

namespace game {

void MusicController::Init(Shared<Song> song, GameController& controller) {
    gameController = controller;
    currentSong = song->WorkingCopy();
    ApplyCustomTimeRange(*song);
    resetData();
    LoadLevelData(song);
    bpm = levelData->bpm;
    timePerBeat = levelData->TimePerBeat();
}

DESCRIBE(MusicController, BASE(BPMTick) FIELDS(musicPlayer))

}  // namespace game
