#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Makes a thing in the middle of the world as wide as the screen.
class FitLeftPointToScreen : public Component {
public:
    Ref<Object> leftPoint;  // comes to the left edge of the screen
    float padding = 0;      // or so far inside of it, as the thing is made

protected:
    void OnStart() override;
};

}  // namespace game
