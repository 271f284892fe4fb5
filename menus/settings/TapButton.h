#pragma once

#include "core/Game.h"
#include "engine/interface/Button.h"

namespace game {

// A button to tap in time with something: it tells of a finger that comes down, not of one that is lifted. All keys
// with which notes are played tap it, too.
class TapButton : public Button {
public:
    Event<float> onTap;  // with the real seconds since the finger came down

    void OnPointerDown(const PointerEvent& event) override;

protected:
    void OnFrame() override;
};

}  // namespace game
