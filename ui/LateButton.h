#pragma once

#include "core/Game.h"
#include "engine/interface/Button.h"

namespace game {

// For what comes up by itself: in its first moment it takes no press, which was meant for what stood there before.
class LateButton : public Button {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerMove(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnEnable() override;

private:
    float shownAt_ = 0;     // Time::RealNow
    bool isMeant_ = false;  // the press that is on it
};

}  // namespace game
