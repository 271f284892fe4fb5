#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Something that a screen or a stage can set off without knowing what it is.
class DoTrigger : public Component {
public:
    virtual void Trigger() {}
};

void TriggerAll(std::vector<Ref<DoTrigger>> triggers);  // but not those that the earlier ones destroy

}  // namespace game
