#include "engine/draw/SpriteMask.h"

#include "engine/draw/Painter.h"
#include "engine/objects/Describe.h"

namespace engine {

void SpriteMask::Draw(Painter& painter, const Matrix& place) {
    if (sprite) painter.Draw(*sprite, place, {});
}

DESCRIBE(SpriteMask, BASE(Drawable) FIELDS(sprite))

}  // namespace engine
