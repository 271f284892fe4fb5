#include "engine/draw/SpriteRenderer.h"

#include "engine/objects/Describe.h"

namespace engine {

Rect SpriteRenderer::Bounds() const {
    if (object().layout) return object().LocalRect();
    return sprite ? sprite->Bounds() : Rect();
}

void SpriteRenderer::Draw(Painter& painter, const Matrix& place) {
    if (!sprite) return;
    Matrix flipped = place;
    if (flipX) flipped[0] = -flipped[0];
    if (flipY) flipped[1] = -flipped[1];
    sprite->Draw(painter, flipped, Bounds(), color, {.blend = blend, .mask = maskInteraction});
}

DESCRIBE(SpriteRenderer, BASE(Drawable) FIELDS(sprite, flipX, flipY, blend, maskInteraction))

}  // namespace engine
