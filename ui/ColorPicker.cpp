/*
 * Turns the positions of three sliders into one colour for a single listener.
 */
#include "ui/ColorPicker.h"

#include "engine/objects/Describe.h"

namespace game {

void ColorPicker::SetDefaultColor(Color color) {
    rSlider->value = color.r;
    gSlider->value = color.g;
    bSlider->value = color.b;
}

void ColorPicker::Report() const {
    // Whichever slider moved, all three are read. The colour is opaque, and without a listener
    // nothing happens.
    if (OnColorChanged) OnColorChanged({rSlider->value, gSlider->value, bSlider->value, 1});
}

DESCRIBE(ColorPicker,
         BASE(Component) FIELDS(rSlider, gSlider, bSlider) HANDLERS(OnColorRChanged, OnColorGChanged, OnColorBChanged))

}  // namespace game
