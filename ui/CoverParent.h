#pragma once

#include "core/Game.h"
#include "engine/interface/Arranged.h"
#include "engine/objects/Component.h"

namespace game {

// Scales its object so that it covers its parent, whatever the parent's shape is. What stands over is for a ClipArea.
class CoverParent : public Component, public Arranged {
public:
    float margin = 0;  // around the parent, which is covered, too

    bool Arrange() override;
};

}  // namespace game
