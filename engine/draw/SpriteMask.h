#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Sprite.h"

namespace engine {

// Not seen itself: the shape in which, or around which, masked sprites show.
class SpriteMask : public Drawable {
public:
    Shared<Sprite> sprite;

    void Draw(Painter& painter, const Matrix& place) override;
};

}  // namespace engine
