/*
 * Draws a texture as one quad on its object's rectangle. The fit is reached by shrinking either
 * the quad or the part of the texture that is seen.
 */
#include "engine/interface/RawImage.h"

#include <algorithm>

#include "engine/draw/Painter.h"
#include "engine/objects/Describe.h"

namespace engine {
namespace {

Rect Middle(const Rect& all, Vector2 size) {
    return {all.Center().x - size.x / 2, all.Center().y - size.y / 2, size.x, size.y};
}

}  // namespace

void RawImage::Draw(Painter& painter, const Matrix& place) {
    const Rect all = object().LocalRect();
    if (!texture || all.width <= 0 || all.height <= 0) return;
    Rect seen{0, 0, 1, 1}, area = all;
    const Vector2 own(texture->Width(), texture->Height()), scale = all.Size() / own;
    // A texture of 100 x 100 in an area of 200 x 100 has a scale of 2 1. Inside draws it 100 x 100
    // in the middle; Cover shows 0 0.25 1 0.5 of it, the middle half of its height.
    if (fit == PictureFit::Inside) area = Middle(all, own * std::min(scale.x, scale.y));
    if (fit == PictureFit::Cover) seen = Middle(seen, scale / std::max(scale.x, scale.y));
    painter.Quad(*texture, seen, place, area, color);
}

DESCRIBE_ENUM(PictureFit, MEMBERS(Stretch, Inside, Cover))
DESCRIBE(RawImage, BASE(Drawable) FIELDS(texture, fit))

}  // namespace engine
