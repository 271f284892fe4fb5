#include "battle/hud/PauseGameUI.h"

#include "battle/GameController.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"
#include "media/AudioManager2.h"

namespace game {

void PauseGameUI::OnEnable() {
    const auto song = LevelController::ins->GetCurrentSong();
    textSong->text = song->songName + "\n" + song->singer;
    panel->scale = Vector3(0.9f);
    ScaleTo(panel, 1, 0.18f).Eased(Ease::Overshoot).InRealTime();  // the game time stands still
}

// The play runs it, since this screen may be closed meanwhile.
void PauseGameUI::OnBtnReplayClick() {
    Time::SetScale(1);
    GameController::THIS->StartRoutine(Replay());
}

Routine PauseGameUI::Replay() {
    GameController& play = *GameController::THIS;
    AudioManager2::Instance().StopBGM();
    ActiveBoosts::ResetAll();
    play.StartLoadNextLevel();
    co_yield Seconds(GameConstants::LOADING_ANIM_TIME);
    play.ReplayLevel();
}

DESCRIBE(PauseGameUI, BASE(Component) FIELDS(panel, textSong) HANDLERS(OnBtnReplayClick))

}  // namespace game
