#include "engine/interface/ClipArea.h"

#include "engine/draw/Painter.h"
#include "engine/objects/Describe.h"

namespace engine {

void ClipArea::Apply(View& view, const Painter& painter) const {
    const Rect own = object().LocalRect();
    const auto toPixel = [&](float x, float y) { return painter.ToPixel(Vector3(view.place * Vector4(x, y, 0, 1))); };
    Vector2 lower = toPixel(own.x, own.y), upper = toPixel(own.x + own.width, own.y + own.height);
    if (view.clip) {
        lower = glm::max(lower, Vector2(view.clip->x, view.clip->y));
        upper = glm::min(upper, Vector2(view.clip->x, view.clip->y) + view.clip->Size());
    }
    view.clip = Rect{lower.x, lower.y, upper.x - lower.x, upper.y - lower.y};
}

DESCRIBE(ClipArea, BASE(Component))

}  // namespace engine
