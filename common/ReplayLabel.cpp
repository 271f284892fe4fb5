#include "common/ReplayLabel.h"

#include "content/LevelController.h"
#include "engine/interface/Text.h"
#include "engine/objects/Describe.h"

namespace game {

void ReplayLabel::OnCreate() {
    const LevelController& level = *LevelController::ins;
    const SongList week = level.GetWeekSong(level.currentWeek);
    const bool isOneSong = !level.IsStoryMode() || week.empty() || week.front() == level.GetCurrentSong();
    if (!isOneSong) object().Get<Text>()->text = "Restart week";
}

DESCRIBE(ReplayLabel, BASE(Component))

}  // namespace game
