#include "battle/hud/MusicTimeBar.h"

#include <cmath>

#include "battle/GameController.h"
#include "core/text/FormatUtil.h"
#include "engine/objects/Describe.h"

namespace game {

void MusicTimeBar::OnCreate() {
    sliderTime->value = 0;
    if (txtTimeLeft) txtTimeLeft->text = "00:00";
    if (txtTime) txtTime->object().SetActive(false);
    if (buttonSkipTime) buttonSkipTime->object().SetActive(false);
}

void MusicTimeBar::OnFrame() {
    const GameController* play = GameController::THIS.Get();
    if (!play || !play->isPlaying() || !play->musicController) return;
    const MusicController& music = *play->musicController;
    if (!music.musicPlayer || !music.musicPlayer->IsAudioReady()) return;

    const float time = music.GetCurrentTimePlay() - music.currentSong->startTime, length = LengthOfSong(music);
    sliderTime->value = time / length;
    // The texts are made only when they change.
    if (const int left = static_cast<int>(std::ceil(length - time));
        txtTimeLeft && std::exchange(secondsLeft_, left) != left) {
        txtTimeLeft->text = FormatUtil::FormatClock(left);
    }
    if (txtTime && txtTime->object().IsActive()) txtTime->text = Format("{0}", std::trunc(time * 10) / 10);
}

float MusicTimeBar::LengthOfSong(const MusicController& music) {
    const Song& song = *music.currentSong;
    return (song.endTime > 0 ? song.endTime : music.musicPlayer->GetLength()) - song.startTime;
}

void MusicTimeBar::OnBtnSkipTimeClick() {
    MusicController& music = *GameController::THIS->musicController;
    music.SetTimePlayMusic(music.GetCurrentTimePlay() + timeSkip);
}

DESCRIBE(MusicTimeBar, BASE(Component) FIELDS(sliderTime, txtTimeLeft, txtTime, buttonSkipTime, timeSkip)
                           HANDLERS(OnBtnSkipTimeClick))

}  // namespace game
