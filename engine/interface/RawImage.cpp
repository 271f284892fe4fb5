#include "engine/interface/RawImage.h"

#include "engine/draw/Painter.h"
#include "engine/objects/Describe.h"

namespace engine {

void RawImage::Draw(Painter& painter, const Matrix& place) {
    if (texture) painter.Quad(*texture, {0, 0, 1, 1}, place, object().LocalRect(), color);
}

DESCRIBE(RawImage, BASE(Drawable) FIELDS(texture))

}  // namespace engine
