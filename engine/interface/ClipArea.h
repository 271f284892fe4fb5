#pragma once

#include "engine/interface/Lens.h"
#include "engine/objects/Component.h"

namespace engine {

// Cuts everything below its object off at the edges of the object's rectangle, for the eye and for touches.
class ClipArea : public Component, public Lens {
public:
    void Apply(View& view, const Painter& painter) const override;
};

}  // namespace engine
