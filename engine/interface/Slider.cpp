/*
 * Turns a finger's place along the rectangle into a value, and the value into anchors for the bar
 * and the handle. Changes by finger and by code both end in Report, which brings the value within
 * its limits and compares it with the one last reported, so that listeners hear of each change
 * once.
 */
#include "engine/interface/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Describe.h"

namespace engine {

float Slider::Fitting(float wanted) const {
    // Rounds first, so that limits which are not whole still hold.
    return std::max(least, std::min(most, wholeNumbers ? std::round(wanted) : wanted));
}

float Slider::Share() const { return most > least ? (Fitting(value) - least) / (most - least) : 0; }

// The starting value counts as reported and raises no event.
void Slider::OnCreate() { reported_ = Fitting(value); }

void Slider::OnPointerDown(const PointerEvent& event) {
    beforeTouch_ = value;
    OnPointerMove(event);
}

void Slider::OnPointerMove(const PointerEvent& event) {
    if (!interactable) return;
    const Rect area = object().LocalRect();
    const int axis = isVertical;
    const float start = isVertical ? area.y : area.x;
    // On a rectangle from -50 to 50 with limits 0 and 10, a finger at 25 gives 7.5, or 8 in whole
    // numbers.
    value = Lerp(least, most, (event.place[axis] - start) / area.Size()[axis]);
    Report();  // at once: a rolling list that is tied to this slider would set it back
}

void Slider::OnPointerCancel() {
    // Raises nothing here; the next Arrange reports the value that came back.
    if (interactable) value = beforeTouch_;  // the finger was scrolling
}

bool Slider::WantsDrag(Vector2 direction) const {
    return interactable && isVertical == (std::abs(direction.y) > std::abs(direction.x));
}

bool Slider::Arrange() {
    const int axis = isVertical;
    const float share = Share();
    if (bar && bar->layout) bar->layout->anchorMax[axis] = share;
    if (handle && handle->layout) handle->layout->anchorMin[axis] = handle->layout->anchorMax[axis] = share;
    return Report();
}

bool Slider::Report() {
    value = Fitting(value);
    if (std::exchange(reported_, value) == value) return false;
    onChange.Raise(value);
    return true;
}

DESCRIBE(Slider,
         BASE(Component) FIELDS(value, least, most, wholeNumbers, isVertical, interactable, onChange, bar, handle))

}  // namespace engine
