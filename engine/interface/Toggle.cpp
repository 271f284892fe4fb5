/*
 * Flips isOn before the button's own click runs, and leaves showing and reporting to Arrange,
 * which compares it with the last reported state.
 */
#include "engine/interface/Toggle.h"

#include "engine/objects/Describe.h"

namespace engine {

void Toggle::Click() {
    if (interactable) isOn = !isOn;
    Button::Click();
}

bool Toggle::Arrange() {
    if (whenOn) whenOn->SetActive(isOn);
    if (whenOff) whenOff->SetActive(!isOn);
    if (std::exchange(reported_, isOn) == isOn) return false;
    onChange.Raise(isOn);
    return true;
}

DESCRIBE(Toggle, BASE(Button) FIELDS(isOn, whenOn, whenOff, onChange))

}  // namespace engine
