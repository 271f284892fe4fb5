#include "modes/ball/MyYoutubePlayer.h"

#include "engine/objects/Describe.h"

namespace game {
namespace Skylane {

void MyYoutubePlayer::OnCreate() {
    video_ = object().GetOrAdd<VideoPlayer>();
    video_->isPlatformLink = true;
    video_->playOnEnable = false;
    video_->onPrepared.Add(*this, &MyYoutubePlayer::OnLoaded);
    video_->onError.Add(*this, [this](const std::string&) { OnYoutubeLoadedError.Raise(); });
}

void MyYoutubePlayer::LoadYoutubeVideo(std::string address) {
    video_->link = std::move(address);
    video_->Prepare();
}

void MyYoutubePlayer::OnLoaded() {
    if (autoPlayAfterLoaded) Play(0);
}

void MyYoutubePlayer::Play(float startTime) {
    if (startTime > 0) video_->Seek(startTime);
    video_->Play();
}

}  // namespace Skylane

DESCRIBE(Skylane::MyYoutubePlayer,
         BASE(Component) FIELDS(autoPlayAfterLoaded, OnYoutubeLoadedError) HANDLERS(LoadYoutubeVideo, Play))

}  // namespace game
