#include "ui/LateButton.h"

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

constexpr float moment = 0.6f;  // in which nobody could see it and press it

void LateButton::OnEnable() {
    shownAt_ = Time::RealNow();
    isMeant_ = false;
}

void LateButton::OnPointerDown(const PointerEvent& event) {
    isMeant_ = Time::RealNow() - shownAt_ >= moment;
    if (isMeant_) Button::OnPointerDown(event);
}

void LateButton::OnPointerMove(const PointerEvent& event) {
    if (isMeant_) Button::OnPointerMove(event);
}

void LateButton::OnPointerUp(const PointerEvent& event) {
    if (isMeant_) Button::OnPointerUp(event);
}

DESCRIBE(LateButton, BASE(Button))

}  // namespace game
