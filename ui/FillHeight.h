#pragma once

#include "core/Game.h"
#include "engine/interface/Arranged.h"
#include "engine/objects/Component.h"

namespace game {

// Makes its object as tall as its parent, within limits. With a ShrinkToFit beside it, it still fits where the parent
// is lower than the least height.
class FillHeight : public Component, public Arranged {
public:
    float least = 0, most = 0;

    bool Arrange() override;
};

}  // namespace game
