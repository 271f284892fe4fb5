#pragma once

#include "engine/interface/Lens.h"
#include "engine/objects/Component.h"

namespace engine {

// Hides what lies outside of its object's rectangle, of everything below the object, and keeps touches from it.
class ClipArea : public Component, public Lens {
public:
    void Apply(View& view, const Painter& painter) const override;
};

}  // namespace engine
