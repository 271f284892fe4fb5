#include "ui/ImageAnimate.h"

#include <algorithm>

#include "core/settings/SettingController.h"
#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"
#include "engine/time/Time.h"

namespace game {

void ImageAnimate::Play() { PlayFrames(spriteList); }

void ImageAnimate::Play(std::string_view name) {
    const auto found = std::ranges::find(dataList, name, &ImageAnimateData::name);
    PlayFrames(found == dataList.end() ? spriteList : found->spriteList);
}

void ImageAnimate::UpdateSpriteList(const std::vector<Shared<Sprite>>& sprites) {
    spriteList = sprites;
    Play();
}

void ImageAnimate::PlayFrames(const std::vector<Shared<Sprite>>& sprites) {
    frames_ = sprites;
    timer_ = 0;
    frameIndex_ = 0;
    isPlaying_ = true;
    UpdateSprite(0);
}

void ImageAnimate::UpdateSprite(int index) {
    if (frames_.empty()) return;
    const Shared<Sprite>& sprite = frames_[static_cast<std::size_t>(index) % frames_.size()];
    if (image_) image_->sprite = sprite;
    if (spriteRenderer_) spriteRenderer_->sprite = sprite;
}

void ImageAnimate::Stop() {
    isPlaying_ = false;
    frameIndex_ = static_cast<int>(frames_.size()) - 1;
    UpdateSprite(frameIndex_);
}

void ImageAnimate::OnStart() {
    image_ = object().Get<Image>();
    spriteRenderer_ = object().Get<SpriteRenderer>();
    if (autoPlay || isPlaying_) {  // somebody may have started it already
        Play();
    } else {
        frames_ = spriteList;
    }
}

void ImageAnimate::OnFrame() {
    if (!isPlaying_ || timeChange <= 0 || frames_.empty()) return;
    if (isFlashing && !SettingController::isFlashLightEnable()) return;
    timer_ += Time::Delta();
    if (timer_ <= timeChange) return;
    timer_ -= timeChange;
    UpdateSprite(frameIndex_++);
    if (!isLoop && frameIndex_ >= static_cast<int>(frames_.size())) isPlaying_ = false;
}

DESCRIBE(ImageAnimateData, FIELDS(name, spriteList))
DESCRIBE(ImageAnimate, BASE(Component) FIELDS(spriteList, dataList, timeChange, isLoop, autoPlay, isFlashing)
                           HANDLERS(Stop, UpdateSprite) HANDLER(Play, void()) HANDLER(Play, void(std::string_view)))

}  // namespace game
