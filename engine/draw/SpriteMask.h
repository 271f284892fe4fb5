#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Sprite.h"

namespace engine {

// A shape that is not seen itself: sprites with a maskInteraction are seen only inside of it, or only outside.
class SpriteMask : public Drawable {
public:
    Shared<Sprite> sprite;

    void Draw(Painter& painter, const Matrix& place) override;
};

}  // namespace engine
