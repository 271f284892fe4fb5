#include "engine/interface/Button.h"

#include <cmath>

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

constexpr float pressedScale = 0.94f;
constexpr float softness = 0.04f;  // seconds in which most of the change happens
constexpr float doubt = 0.06f;     // seconds without any change: the finger may be about to scroll

}  // namespace

void Button::Click() {
    if (interactable) onClick.Raise();
}

void Button::OnPointerDown(const PointerEvent&) { isPressed_ = interactable; }
void Button::OnPointerMove(const PointerEvent& event) { isPressed_ = interactable && event.isInside; }
void Button::OnPointerCancel() { isPressed_ = false; }

void Button::OnPointerUp(const PointerEvent& event) {
    if (std::exchange(isPressed_, false)) pressure_ = 1;  // so that a short tap is seen, too
    if (event.isInside) Click();
}

void Button::OnFrame() {
    pressedFor_ = isPressed_ ? pressedFor_ + Time::RealDelta() : 0;
    const float wanted = pressedFor_ > doubt ? 1 : 0;
    pressure_ = Lerp(wanted, pressure_, std::exp(-Time::RealDelta() / softness));
}

void Button::OnDisable() {
    isPressed_ = false;
    pressure_ = 0;
}

void Button::Apply(View& view, const Painter&) const {
    view.tint = view.tint * (interactable ? Lerp(normalColor, pressedColor, pressure_) : disabledColor);
    if (pressure_ < 0.001f) return;
    const float scale = Lerp(1.0f, pressedScale, pressure_);
    const Vector3 middle(object().LocalRect().Center(), 0);
    view.place = view.place * Placement(middle * (1 - scale), {}, Vector3(scale));
}

DESCRIBE(Button,
         BASE(Component) FIELDS(onClick, interactable, normalColor, pressedColor, disabledColor) HANDLERS(Click))

}  // namespace engine
