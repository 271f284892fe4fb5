#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Texture.h"

namespace engine {

enum class PictureFit {
    Stretch,
    Inside,  // not distorted: as large as it fits, in the middle
    Cover    // not distorted: as small as it covers everything, and cut off at its edges
};

// A texture that fills its object's rectangle: a video's frames, a picture from the web.
class RawImage : public Drawable {
public:
    Shared<Texture> texture;
    PictureFit fit = PictureFit::Stretch;

    void Draw(Painter& painter, const Matrix& place) override;
};

}  // namespace engine
