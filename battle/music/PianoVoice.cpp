#include "battle/music/PianoVoice.h"

#include <utility>

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "media/SongVolume.h"

namespace game {

void PianoVoice::OnCreate() {
    source_ = object().GetOrAdd<AudioSource>();
    UseSongVolume(*source_);
}

void PianoVoice::Play(const Note& note) {
    note_ = note;
    elapsed_ = 0;
    isSounding_ = true;
    isHeld_ = false;
    source_->Stop();
    source_->clip = note.clip;
    source_->pitch = note.pitch;
    source_->volume = note.volume;
    source_->loop = note.loop;
    source_->Play();
}

void PianoVoice::Stop() {
    source_->Stop();
    isSounding_ = false;
    if (pool) pool->backToCache(object());
}

void PianoVoice::OnFrame() {
    if (!isSounding_) return;
    if (Time::Delta() == 0) {
        isHeld_ = isHeld_ || source_->IsPlaying();
        return source_->Pause();
    }
    if (std::exchange(isHeld_, false)) source_->Play();
    elapsed_ += Time::Delta();
    const float fading = elapsed_ - note_.length;
    if (fading >= note_.fadeTime) return Stop();
    if (fading > 0) source_->volume = note_.volume * (1 - fading / note_.fadeTime);
}

DESCRIBE(PianoVoice, BASE(Component))

}  // namespace game
