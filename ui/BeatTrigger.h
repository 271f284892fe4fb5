#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

namespace game {

// Moves everything below its object with the menu music: on each beat, every Animator there gets the trigger "Beat".
class BeatTrigger : public Component {
public:
    float beatsPerMinute = 104;
    Event<> onBeat;

protected:
    void OnFrame() override;

private:
    int beat_ = 0;  // of the music, the last one that was heard
};

}  // namespace game
