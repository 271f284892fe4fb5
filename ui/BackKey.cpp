#include "ui/BackKey.h"

#include "engine/input/Input.h"
#include "engine/objects/Describe.h"

namespace game {

void BackKey::OnFrame() {
    if (!Input::IsKeyDown("Escape")) return;
    constexpr int finger = -1;  // no device has this one
    const Vector2 pixel(object().WorldPosition());
    Input::FeedTouch(finger, TouchPhase::Began, pixel);
    Input::FeedTouch(finger, TouchPhase::Ended, pixel);
}

DESCRIBE(BackKey, BASE(Component))

}  // namespace game
