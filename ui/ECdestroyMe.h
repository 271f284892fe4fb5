#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Ends its object after a time: for effects that nobody waits for.
class ECdestroyMe : public Component {
public:
    float deathtimer = 10;  // seconds
    float timer = 0;        // that have passed

protected:
    void OnFrame() override;
};

}  // namespace game
