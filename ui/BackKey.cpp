#include "ui/BackKey.h"

#include "engine/input/Input.h"
#include "engine/objects/Describe.h"

namespace game {

void BackKey::OnFrame() {
    if (!Input::IsKeyDown("Escape")) return;
    static int finger = 0;  // no device has those below it
    --finger;  // another one for each: all come down before the first is lifted, and closes what lies over something
    const Vector2 pixel(object().WorldPosition());
    Input::FeedTouch(finger, TouchPhase::Began, pixel);
    Input::FeedTouch(finger, TouchPhase::Ended, pixel);
}

DESCRIBE(BackKey, BASE(Component))

}  // namespace game
