/*
 * Splits the anchor into a column and a row, then moves the object to that screen edge at
 * creation.
 */
#include "ui/WorldObjectPositionController.h"

#include "engine/draw/Camera.h"
#include "engine/objects/Describe.h"
#include "engine/window/Screen.h"

namespace game {

void WorldObjectPositionController::OnCreate() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    constexpr int start = 0, middle = 1, end = 2;
    // Members count row by row, three to a row: BOTTOM_LEFT, 6, gives column 0 and row 2.
    const int column = static_cast<int>(anchor) % 3, row = static_cast<int>(anchor) / 3;
    // Screen y grows upwards, so the top row takes the full height; a middle's 0 goes unused
    // below.
    const Vector3 edge =
        camera->ScreenToWorld({column == end ? Screen::Width() : 0, row == start ? Screen::Height() : 0});
    Vector3 place = object().WorldPosition();
    if (column != middle) place.x = edge.x - offsetPosition.x;
    if (row != middle) place.y = edge.y - offsetPosition.y;
    object().SetWorldPosition(place);
}

DESCRIBE_ENUM(ScreenAnchor, MEMBERS(TOP_LEFT, TOP_CENTER, TOP_RIGHT, MIDDLE_LEFT, MIDDLE_CENTER, MIDDLE_RIGHT,
                                    BOTTOM_LEFT, BOTTOM_CENTER, BOTTOM_RIGHT))
DESCRIBE(WorldObjectPositionController, BASE(Component) FIELDS(anchor, offsetPosition))

}  // namespace game
