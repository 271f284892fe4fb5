#include "engine/animation/ClipPlayer.h"

#include "engine/objects/Describe.h"

namespace engine {

void ClipPlayer::Play() {
    Prepare();
    for (std::size_t i = 0; i < clips.size(); ++i) playback_.Play(i, *clips[i], 0);
}

void ClipPlayer::Play(std::string_view clip) {
    Prepare();
    for (std::size_t i = 0; i < clips.size(); ++i) {
        if (clips[i]->name == clip) playback_.Play(i, *clips[i], 0);
    }
}

void ClipPlayer::Stop() { playback_.Stop(); }

bool ClipPlayer::IsPlaying() const {
    for (std::size_t i = 0; i < prepared_.size(); ++i) {
        if (playback_.IsPlaying(i)) return true;
    }
    return false;
}

void ClipPlayer::Prepare() {
    if (prepared_ == clips) return;
    std::erase(clips, nullptr);
    playback_.Stop();
    playback_.Bind(object(), nullptr, clips, clips.size());
    prepared_ = clips;
}

void ClipPlayer::OnStart() {
    if (playsAtStart) Play();
}

void ClipPlayer::OnDisable() {
    Animated::OnDisable();
    if (!object().IsActiveInHierarchy()) Stop();
}

void ClipPlayer::Animate(float seconds) {
    for (std::size_t i = 0; i < prepared_.size(); ++i) {
        playback_.Advance(i, seconds);
        if (i >= prepared_.size()) return;  // a handler called by the clip has changed the clips
        if (!prepared_[i]->loops && playback_.Progress(i) >= 1) playback_.Hold(i);
    }
}

DESCRIBE(ClipPlayer, BASE(Animated) FIELDS(clips, playsAtStart) HANDLER(Play, void())
                         HANDLER(Play, void(std::string_view)) HANDLERS(Stop))

}  // namespace engine
