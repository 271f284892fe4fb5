#pragma once

#include "battle/hud/MusicTimeBar.h"
#include "engine/interface/Pointer.h"

namespace game {

// For makers: leads to any moment of the song that is played. It stands on the object of its slider, shows the moment
// while a finger moves that, and jumps there when the finger is lifted. It does not follow the song.
class DebugMusicTimebar : public MusicTimeBar, public PointerHandler {
public:
    float lastSliderValue = 0;  // of the last jump

    void OnSliderValueChanged(float value);
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnCreate() override {}
    void OnStart() override;
    void OnFrame() override {}
};

}  // namespace game
