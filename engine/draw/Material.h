#pragma once

#include "engine/base/Color.h"
#include "engine/draw/Painter.h"

namespace engine {

// What solid things are made of, shared by all that name it: change its colour, and they all change. Written as a file:
// <Material color="#2FD6E6" texture="road/lines"/>.
class Material : public Asset {
public:
    Color color;
    Shared<Texture> texture;  // plain when absent
    Blend blend = Blend::Alpha;
    bool lit = true;  // shaded softly, as by a light from the upper left; otherwise it shines in its own colour
};

}  // namespace engine
