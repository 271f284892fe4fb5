#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Painter.h"

namespace engine {

// A sprite in the world, in its own size, or stretched over the rectangle of its object's layout.
class SpriteRenderer : public Drawable {
public:
    Shared<Sprite> sprite;
    bool flipX = false, flipY = false;
    Blend blend = Blend::Alpha;
    MaskInteraction maskInteraction = MaskInteraction::None;

    Rect Bounds() const override;
    void Draw(Painter& painter, const Matrix& place) override;
};

}  // namespace engine
