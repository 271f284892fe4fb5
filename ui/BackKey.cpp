#include "ui/BackKey.h"

#include "engine/input/Input.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Describe.h"

namespace game {

bool BackKey::IsInReach() const {
    const Object* touched = Pointer::TopMostAt(Vector2(object().WorldPosition()));
    return touched && touched->IsBelow(object());
}

void BackKey::OnFrame() {
    if (!Input::IsKeyDown("Escape")) return;
    if (!IsInReach()) return;   // whatever lies over it may close at a touch, too
    constexpr int finger = -1;  // no device has this one
    const Vector2 pixel(object().WorldPosition());
    Input::FeedTouch(finger, TouchPhase::Began, pixel);
    Input::FeedTouch(finger, TouchPhase::Ended, pixel);
}

DESCRIBE(BackKey, BASE(Component))

}  // namespace game
