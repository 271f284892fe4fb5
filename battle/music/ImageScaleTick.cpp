#include "battle/music/ImageScaleTick.h"

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Ease.h"

namespace game {

void ImageScaleTick::OnCreate() { baseScale_ = object().scale; }

void ImageScaleTick::OnFrame() {
    if (sinceBeat_ >= 2 * time) return;
    sinceBeat_ += Time::Delta();
    const float way = std::min(sinceBeat_ / time, 2.0f);
    const float height = way < 1 ? Eased(usualEase, way) : 1 - Eased(usualEase, way - 1);
    object().scale = {Lerp(baseScale_, scale, height), 0};
}

DESCRIBE(ImageScaleTick, BASE(Component) FIELDS(scale, time))

}  // namespace game
