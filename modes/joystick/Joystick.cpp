#include "modes/joystick/Joystick.h"

#include "engine/input/Input.h"
#include "engine/objects/Describe.h"

namespace game {

Vector2 Joystick::Value() const { return isHeld_ ? pushed_ : Input::Stick(); }

void Joystick::OnPointerDown(const PointerEvent& event) {
    const Rect area = object().LocalRect();
    isHeld_ = true;
    pushed_ = (event.place - area.Center()) / (area.Size() / 2.0f);
    if (const float reach = glm::length(pushed_); reach > 1) pushed_ /= reach;
    if (knob) knob->position = {pushed_ * area.Size() / 2.0f, 0};
}

void Joystick::Release() {
    isHeld_ = false;
    if (knob) knob->position = {};
}

DESCRIBE(Joystick, BASE(Component) FIELDS(knob))

}  // namespace game
