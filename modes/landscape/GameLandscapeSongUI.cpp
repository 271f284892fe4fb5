#include "modes/landscape/GameLandscapeSongUI.h"

#include "engine/objects/Describe.h"
#include "modes/landscape/SelectTapAreaControlMode.h"

namespace game {

void GameLandscapeSongUI::StartPlay(Shared<Song> chosen, Shared<WayOut> way) {
    if (!SelectTapAreaControlMode::ins) return SongUI::StartPlay(std::move(chosen), std::move(way));
    asked_ = std::move(chosen);
    SelectTapAreaControlMode::ins->Show(*this);
}

void GameLandscapeSongUI::StartPlaySong() { StartAfterAnswer(asked_); }

DESCRIBE(GameLandscapeSongUI, BASE(SongUI))

}  // namespace game
