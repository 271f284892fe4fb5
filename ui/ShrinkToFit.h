#pragma once

#include "core/Game.h"
#include "engine/interface/Arranged.h"
#include "engine/objects/Component.h"

namespace game {

// Scales its object down while that is larger than its parent: a long caption on a button, a panel with a long message.
class ShrinkToFit : public Component, public Arranged {
public:
    Vector2 margin{0, 0};  // of the parent, kept free on either side

    bool Arrange() override;
};

}  // namespace game
