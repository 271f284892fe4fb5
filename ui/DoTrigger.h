#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Something that a screen or a stage can set off without knowing what it is.
class DoTrigger : public Component {
public:
    virtual void Trigger() {}
};

}  // namespace game
