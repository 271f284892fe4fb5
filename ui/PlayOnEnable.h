#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Starts its object's Particles whenever that is activated, with a sound if it has a name.
class PlayOnEnable : public Component {
public:
    std::string soundFx;

protected:
    void OnEnable() override;
};

}  // namespace game
