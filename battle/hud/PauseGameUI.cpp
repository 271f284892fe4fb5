#include "battle/hud/PauseGameUI.h"

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"

namespace game {

void PauseGameUI::OnEnable() {
    const auto song = LevelController::ins->GetCurrentSong();
    textSong->text = song->songName + "\n" + song->singer;
    panel->scale = Vector3(0.9f);
    ScaleTo(panel, 1, 0.18f).Eased(Ease::Overshoot).InRealTime();  // the game time stands still
}

void PauseGameUI::OnBtnReplayClick() {
    Time::SetScale(1);
    GameController::THIS->ReplayLevel();
}

DESCRIBE(PauseGameUI, BASE(Component) FIELDS(panel, textSong) HANDLERS(OnBtnReplayClick))

}  // namespace game
