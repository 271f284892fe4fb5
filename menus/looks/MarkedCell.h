#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// One thing of a list from which the player chooses, with marks that tell how it stands.
class MarkedCell : public Component {
public:
    bool isLock = false, isSelect = false, isInUse = false;
    void UpdateStatus(bool locked, bool selected, bool inUse);

    Ref<Object> gLock, gSelect, gInUse;  // the marks
};

}  // namespace game
