#pragma once

#include "engine/base/Color.h"
#include "engine/draw/Painter.h"

namespace engine {

// The look of solid things. All that use the same material share it: change its colour, and they all change. It is a
// file of its own: <Material color="#2FD6E6" texture="road/lines"/>.
class Material : public Asset {
public:
    Color color;
    Shared<Texture> texture;  // plain when absent
    Blend blend = Blend::Alpha;
    float outline = 0;  // the width of the line that is drawn around the thing, in units of the world
    Color outlineColor{0, 0, 0, 1};
    bool lit = true;  // shaded softly, by a light from the upper left; otherwise the same colour on all sides
};

}  // namespace engine
