#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Asset.h"

namespace game {

// Something that the player can do on a stage or a screen, by a name of its own, so that goals can ask for it.
class ActionEvent : public Asset {
public:
    std::string eventId;
};

}  // namespace game
