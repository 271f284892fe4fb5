#pragma once

#include "battle/music/MusicController.h"

namespace game {

// Plays a part of the song, another one each time, which begins and ends with a phrase.
class CharacterTestSimulatorMusicControllerV2 : public MusicController {
protected:
    void ChooseMusicPlayer() override {}  // a film of the stage wouldn't be seen
    void HandleLoadMusicCompleted() override;
};

}  // namespace game
