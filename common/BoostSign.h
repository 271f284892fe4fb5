#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Tells that a boost is on, while the offers themselves are out of sight.
class BoostSign : public Component {
public:
    Ref<Object> sign;

protected:
    void OnFrame() override;
};

}  // namespace game
