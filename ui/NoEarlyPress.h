#pragma once

#include "core/Game.h"
#include "engine/interface/PointerGuard.h"
#include "engine/objects/Component.h"
#include "ui/EarlyPresses.h"

namespace game {

// For what comes up by itself: nothing on the object takes a press that was meant for what stood there before. That of
// the back key never was.
class NoEarlyPress : public Component, public PointerGuard {
public:
    float moment = EarlyPresses::usualMoment;    // less where players know what comes, and press at once
    float rhythm = EarlyPresses::slowestRhythm;  // less where slow taps do no harm, 0 where there are none

    bool Refuses(int finger) override;

protected:
    void OnEnable() override { early_.Restart(); }
    void OnFrame() override { early_.PassFrame(); }

private:
    EarlyPresses early_;
};

}  // namespace game
