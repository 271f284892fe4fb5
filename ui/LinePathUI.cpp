#include "ui/LinePathUI.h"

#include "engine/interface/Rectangles.h"
#include "engine/objects/Describe.h"

namespace game {

void LinePathUI::DrawLines() {
    for (std::size_t i = 1; i < points_.size(); ++i) {
        const Vector2 from = points_[i - 1], to = points_[i];
        const Vector2 size = glm::max(Vector2(thickness), glm::abs(to - from)), corner = (from + to - size) / 2.0f;
        Image& line = Instantiate(*linePrefab, container.Get());
        SetRectInParent(line.object(), {corner.x, corner.y, size.x, size.y});
        segments_.push_back(line);
    }
}

void LinePathUI::SetColor(Color color) {
    for (const Ref<Image>& line : segments_) line->color = color;
}

DESCRIBE(LinePathUI, BASE(Component) FIELDS(linePrefab, container, thickness))

}  // namespace game
