#include "ui/BackKey.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Describe.h"
#include "engine/window/Screen.h"

namespace game {

static Vector2 PixelOf(const Vector3& place, const Canvas* canvas) {
    return canvas && canvas->camera ? canvas->camera->WorldToScreen(place) : Vector2(place);
}

void BackKey::OnFrame() {
    if (!Input::IsKeyDown("Escape")) return;
    const auto pixel = FreePlace();
    if (!pixel) return;  // whatever lies over it may close at a touch, too
    Input::FeedTouch(finger, TouchPhase::Began, *pixel);
    Input::FeedTouch(finger, TouchPhase::Ended, *pixel);
}

// Its middle, or else its upper left corner, as far as that is on the screen.
std::optional<Vector2> BackKey::FreePlace() const {
    const Canvas* canvas = object().GetInParents<Canvas>();
    const Rect rect = object().LocalRect();
    const Vector3 upperLeft(object().ToWorld() * Vector4(rect.x, rect.y + rect.height, 0, 1));
    const Vector2 corner = PixelOf(upperLeft, canvas);
    const Vector2 seenCorner(std::max(corner.x, 0.0f) + 1, std::min(corner.y, 1.0f * Screen::Height()) - 1);
    for (const Vector2& pixel : {PixelOf(object().WorldPosition(), canvas), seenCorner}) {
        const Object* touched = Pointer::TopMostAt(pixel);
        if (touched && touched->IsBelow(object())) return pixel;
    }
    return std::nullopt;
}

DESCRIBE(BackKey, BASE(Component))

}  // namespace game
