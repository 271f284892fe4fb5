#include "battle/GameController.h"

// What a scene with a play calls at once and is still being written. The real functions replace these when they are
// there; then this file goes.
#define UNWRITTEN __attribute__((weak)) void

namespace game {

UNWRITTEN GameController::OnFrame() {}
UNWRITTEN GameController::OnLateFrame() {}
UNWRITTEN MusicController::OnFrame() {}
UNWRITTEN MusicPlayer::OnCreate() {}
UNWRITTEN GameController::LoadCustomCharacterHealthBar(const Character*, const Character*) {}

}  // namespace game
