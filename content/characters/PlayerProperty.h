#pragma once

#include "core/Game.h"
#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace game {

// On models of characters and weapons that are put on display.
class PlayerProperty : public Component {
public:
    float scale = 1;
    Vector3 offsetPosition{0, 0, 0};
};

}  // namespace game
