#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"
#include "engine/tween/Ease.h"

namespace game {

// Lets an object of the stage glide to a lane of the notes, or to another object.
class MoveToLane : public Component {
public:
    float timeMove = 0;  // seconds
    Ease ease = Ease::Linear;
    Vector3 isMoved{1, 0, 0};  // it moves only along the axes that are above 0

    void MoveToLaneX(int lane);
    void MoveToTarget(Object* target);
};

}  // namespace game
