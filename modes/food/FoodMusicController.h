#pragma once

#include "battle/music/MusicController.h"

namespace game {

// Plays a part of each song: about as long as a dish takes, from one change of singers to another.
class FoodMusicController : public MusicController {
protected:
    void ChooseMusicPlayer() override {}  // the stage isn't seen, and neither is its video
    void HandleLoadMusicCompleted() override;
};

}  // namespace game
