#pragma once

#include "core/Game.h"
#include "engine/interface/Button.h"

namespace game {

// A button to tap in time with something: it tells of a finger that comes down, not of one that is lifted.
class TapButton : public Button {
public:
    Event<float> onTap;  // with the real seconds since the finger came down

    void OnPointerDown(const PointerEvent& event) override;
};

}  // namespace game
