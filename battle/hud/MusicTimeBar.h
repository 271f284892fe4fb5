#pragma once

#include "core/Game.h"
#include "engine/interface/Button.h"
#include "engine/interface/Slider.h"
#include "engine/interface/Text.h"

namespace game {

class MusicController;

// How far the song is.
class MusicTimeBar : public Component {
public:
    Ref<Slider> sliderTime;
    Ref<Text> txtTimeLeft;  // may be absent
    Ref<Text> txtTime;      // these two may be absent, and are hidden from players
    Ref<Button> buttonSkipTime;
    float timeSkip = 10;  // seconds

    void OnBtnSkipTimeClick();

protected:
    static float LengthOfSong(const MusicController& music);  // or of the part that is played, in seconds

    void OnCreate() override;
    void OnFrame() override;

private:
    int secondsLeft_ = -1;  // as shown
};

}  // namespace game
