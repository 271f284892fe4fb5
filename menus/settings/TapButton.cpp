#include "menus/settings/TapButton.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/objects/Describe.h"

namespace game {

void TapButton::OnPointerDown(const PointerEvent& event) {
    Button::OnPointerDown(event);
    const auto touch = std::ranges::find(Input::Touches(), event.finger, &Touch::index);
    onTap.Raise(touch->age);
}

DESCRIBE(TapButton, BASE(Button) FIELDS(onTap))

}  // namespace game
