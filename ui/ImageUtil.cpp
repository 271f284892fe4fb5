#include "ui/ImageUtil.h"

#include "engine/objects/Object.h"

namespace game {

void ImageUtil::FitHeightToSprite(Image& image) {
    const Vector2 picture = image.sprite ? image.sprite->Size() : Vector2();
    if (picture.x == 0) return;
    Object& object = image.object();
    object.layout->size.y += object.Size().x * picture.y / picture.x - object.Size().y;
}

}  // namespace game
