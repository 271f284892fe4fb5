#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Texture.h"

namespace engine {

// A texture that fills its object's rectangle: a video's frames, a picture from the web.
class RawImage : public Drawable {
public:
    Shared<Texture> texture;

    void Draw(Painter& painter, const Matrix& place) override;
};

}  // namespace engine
