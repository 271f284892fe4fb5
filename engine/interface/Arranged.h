#pragma once

#include "engine/base/Math.h"

namespace engine {

// A component on a canvas that does something before every picture: puts objects in their places, or tells listeners
// that a value has changed. Inner objects come before those around them. If any of them has changed something, all are
// called again, since others may depend on it.
class Arranged {
public:
    virtual ~Arranged() = default;
    virtual bool Arrange() = 0;  // true when it has changed something
};

// A component that knows how large its object should be: see FitContent.
class Sized {
public:
    virtual ~Sized() = default;
    virtual Vector2 WantedSize(float width) const = 0;  // `width` is the room that it has; any with 0
};

}  // namespace engine
