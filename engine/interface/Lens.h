#pragma once

#include <optional>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

namespace engine {

class Painter;

// How an object on a canvas is seen.
struct View {
    Matrix place;              // from the object to the world
    std::optional<Rect> clip;  // in pixels of the screen: what lies outside is hidden
    Color tint;                // laid over all colours
};

// A component through which its object is seen, with everything below it.
class Lens {
public:
    virtual ~Lens() = default;
    virtual void Apply(View& view, const Painter& painter) const = 0;
};

}  // namespace engine
