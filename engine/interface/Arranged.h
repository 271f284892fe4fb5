#pragma once

#include "engine/base/Math.h"

namespace engine {

// What a component on a canvas does before every picture: puts itself and others in their places, and tells of changes.
// All are asked from the innermost objects outwards, again and again until nobody has anything to do any more.
class Arranged {
public:
    virtual ~Arranged() = default;
    virtual bool Arrange() = 0;  // true when it has changed something
};

// A component whose content knows how much room it wants.
class Sized {
public:
    virtual ~Sized() = default;
    virtual Vector2 WantedSize(float width) const = 0;  // when it is `width` wide; as wide as it likes with 0
};

}  // namespace engine
