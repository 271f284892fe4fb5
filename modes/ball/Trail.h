#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Its children follow a thing, each a little behind the one before.
class Trail : public Component {
public:
    Ref<Object> target;
    float seconds = 0.02f;  // that each stays behind

protected:
    void OnLateFrame() override;
};

}  // namespace game
