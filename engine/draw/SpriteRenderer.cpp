#include "engine/draw/SpriteRenderer.h"

#include "engine/objects/Describe.h"

namespace engine {

Rect SpriteRenderer::WorldBounds() const {
    if (!sprite) return Rect{object().WorldPosition().x, object().WorldPosition().y, 0, 0};
    const Rect bounds = sprite->Bounds();
    const Matrix place = object().ToWorld();
    Vector2 lower(1e9f), upper(-1e9f);
    for (const Vector2& corner : {Vector2(0, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0, 1)}) {
        const Vector2 at(place * Vector4(Vector2(bounds.x, bounds.y) + corner * bounds.Size(), 0, 1));
        lower = {std::min(lower.x, at.x), std::min(lower.y, at.y)};
        upper = {std::max(upper.x, at.x), std::max(upper.y, at.y)};
    }
    return {lower.x, lower.y, upper.x - lower.x, upper.y - lower.y};
}

void SpriteRenderer::Draw(Painter& painter, const Matrix& place) {
    if (!sprite) return;
    Matrix flipped = place;
    if (flipX) flipped[0] = -flipped[0];
    if (flipY) flipped[1] = -flipped[1];
    painter.Draw(*sprite, flipped, color, {.mask = maskInteraction});
}

DESCRIBE_ENUM(MaskInteraction, MEMBERS(None, VisibleInside, VisibleOutside))
DESCRIBE(Drawable, BASE(Component) FIELDS(color, sortingLayer, sortingOrder))
DESCRIBE(SpriteRenderer, BASE(Drawable) FIELDS(sprite, flipX, flipY, maskInteraction))

}  // namespace engine
