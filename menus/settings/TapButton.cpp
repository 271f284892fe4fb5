/*
 * Tells its listeners of a press as soon as the finger lands, and sets one point, its own centre,
 * for all four key lanes in each frame.
 */
#include "menus/settings/TapButton.h"

#include <algorithm>
#include <array>

#include "engine/input/Input.h"
#include "engine/objects/Describe.h"

namespace game {

void TapButton::OnPointerDown(const PointerEvent& event) {
    Button::OnPointerDown(event);
    const auto touch = std::ranges::find(Input::Touches(), event.finger, &Touch::index);
    // A finger that landed 0.02 s before gives 0.02.
    onTap.Raise(touch->age);
}

void TapButton::OnFrame() {
    Button::OnFrame();
    std::array<Vector2, 4> lanes;
    lanes.fill(Vector2(object().ToWorld() * Vector4(object().LocalRect().Center(), 0, 1)));  // on a canvas: pixels
    Input::PlayLanes(lanes);
}

DESCRIBE(TapButton, BASE(Button) FIELDS(onTap))

}  // namespace game
