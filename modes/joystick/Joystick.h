#pragma once

#include "core/Game.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Object.h"

namespace game {

// A stick for a thumb, as large as its object's rectangle. Without a finger on it, it follows keys and game
// controllers.
class Joystick : public Component, public PointerHandler {
public:
    Ref<Object> knob;  // goes with the finger

    Vector2 Value() const;  // -1 to 1 each, x to the right and y up

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerMove(const PointerEvent& event) override { OnPointerDown(event); }
    void OnPointerUp(const PointerEvent&) override { Release(); }
    void OnPointerCancel() override { Release(); }
    bool WantsDrag(Vector2) const override { return true; }

protected:
    void OnDisable() override { Release(); }

private:
    void Release();

    bool isHeld_ = false;
    Vector2 pushed_;
};

}  // namespace game
