#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

enum class ScreenAnchor {
    TOP_LEFT = 0,
    TOP_CENTER = 1,
    TOP_RIGHT = 2,
    MIDDLE_LEFT = 3,
    MIDDLE_CENTER = 4,
    MIDDLE_RIGHT = 5,
    BOTTOM_LEFT = 6,
    BOTTOM_CENTER = 7,
    BOTTOM_RIGHT = 8
};

// Puts a thing of the world at an edge or into a corner of the screen when it is created, whatever the screen's shape.
// Towards a middle, it stays where it is.
class WorldObjectPositionController : public Component {
public:
    ScreenAnchor anchor = ScreenAnchor::MIDDLE_CENTER;
    Vector3 offsetPosition;  // is taken off: positive numbers move it to the left and down

    void SetOffsetPosition(Vector3 offset) { offsetPosition = offset; }  // for the next creation

protected:
    void OnCreate() override;
};

}  // namespace game
