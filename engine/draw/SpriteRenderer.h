#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Painter.h"

namespace engine {

// A sprite in the world.
class SpriteRenderer : public Drawable {
public:
    Shared<Sprite> sprite;
    bool flipX = false, flipY = false;
    MaskInteraction maskInteraction = MaskInteraction::None;

    Rect WorldBounds() const;  // around the turned sprite, straight

    void Draw(Painter& painter, const Matrix& place) override;
};

}  // namespace engine
