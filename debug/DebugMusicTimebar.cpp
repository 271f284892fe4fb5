#include "debug/DebugMusicTimebar.h"

#include <cmath>

#include "battle/GameController.h"
#include "core/text/FormatUtil.h"
#include "engine/objects/Describe.h"

namespace game {

void DebugMusicTimebar::OnStart() {
    sliderTime->onChange.Add(*this, &DebugMusicTimebar::OnSliderValueChanged);
    lastSliderValue = sliderTime->value;
}

void DebugMusicTimebar::OnSliderValueChanged(float value) {
    const MusicController& music = *GameController::THIS->musicController;
    if (!music.CanStartGame()) return;  // its length is not known yet
    const float length = LengthOfSong(music), time = length * value;
    txtTime->text = Format("{0}", std::trunc(time * 10) / 10);
    txtTimeLeft->text = FormatUtil::FormatClock(static_cast<int>(std::ceil(length - time)));
}

void DebugMusicTimebar::OnPointerUp(const PointerEvent&) {
    GameController& play = *GameController::THIS;
    const MusicController& music = *play.musicController;
    const float value = sliderTime->value;
    if (value == lastSliderValue || !music.CanStartGame() || play.HasEnded()) return;
    Log::Info("sliderTime value changed from {0} to {1}", std::exchange(lastSliderValue, value), value);
    play.SeekToTime(LengthOfSong(music) * value + music.currentSong->startTime);
}

DESCRIBE(DebugMusicTimebar, BASE(MusicTimeBar))

}  // namespace game
