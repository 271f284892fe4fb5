#include "ui/BackKey.h"

#include "engine/input/Input.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Describe.h"

namespace game {

void BackKey::OnFrame() {
    if (!Input::IsKeyDown("Escape")) return;
    const Vector2 pixel(object().WorldPosition());
    const Object* touched = Pointer::TopMostAt(pixel);
    if (!touched || !touched->IsBelow(object())) return;  // whatever lies over it may close at a touch, too
    constexpr int finger = -1;                            // no device has this one
    Input::FeedTouch(finger, TouchPhase::Began, pixel);
    Input::FeedTouch(finger, TouchPhase::Ended, pixel);
}

DESCRIBE(BackKey, BASE(Component))

}  // namespace game
