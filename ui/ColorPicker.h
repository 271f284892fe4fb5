#pragma once

#include <functional>

#include "core/Game.h"
#include "engine/interface/Slider.h"

namespace game {

// Three sliders that mix a colour. A scene binds the onChange of each to its handler.
class ColorPicker : public Component {
public:
    Ref<Slider> rSlider, gSlider, bSlider;  // from 0 to 1
    std::function<void(Color)> OnColorChanged;

    void SetDefaultColor(Color color);  // moves the sliders, which report it then; how opaque it is doesn't count

    void OnColorRChanged() { Report(); }
    void OnColorGChanged() { Report(); }
    void OnColorBChanged() { Report(); }

private:
    void Report() const;
};

}  // namespace game
