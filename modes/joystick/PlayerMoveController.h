#pragma once

#include "modes/joystick/Joystick.h"

namespace game {

// Moves an object by a stick, between two corners.
class PlayerMoveController : public Component {
public:
    Ref<Joystick> inputControl;
    Ref<Object> target;
    float moveSpeed = 5;  // units in a sixtieth of a second, however far the stick is pushed
    bool canMove = true;
    Ref<Object> boundaryTransform1, boundaryTransform2;  // the lower left and the upper right corner

protected:
    void OnFrame() override;
};

}  // namespace game
