#include "ui/ImageAnimate.h"

#include "engine/objects/Describe.h"

namespace game {

void ImageAnimate::OnStart() {
    if (autoPlay) Play();
}

DESCRIBE(ImageAnimateData, FIELDS(name, spriteList))
DESCRIBE(ImageAnimate, BASE(Component) FIELDS(spriteList, dataList, timeChange, isLoop, autoPlay))

}  // namespace game
