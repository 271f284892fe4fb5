#pragma once

#include <optional>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

namespace engine {

class Painter;

// How an object on a canvas is drawn.
struct View {
    Matrix place;              // from the object to the world
    std::optional<Rect> clip;  // in pixels of the screen: what lies outside is hidden
    Color tint;                // all colours are multiplied by it
};

// A component that changes how its object is drawn, with everything below it: as a pressed button is smaller, and a
// clip area cuts things off.
class Lens {
public:
    virtual ~Lens() = default;
    virtual void Apply(View& view, const Painter& painter) const = 0;
};

}  // namespace engine
