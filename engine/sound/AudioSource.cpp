#include "engine/sound/AudioSource.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "engine/sound/Sound.h"

namespace engine {

void AudioSource::Play() {
    if (!IsActive()) return;
    for (Voice& shot : oneShots_) shot.Play();
    if (clip) MakeOwn().Play();
}

void AudioSource::Pause() {
    if (own_) own_->Pause();
    for (Voice& shot : oneShots_) shot.Pause();
}

void AudioSource::Stop() {
    own_.reset();
    oneShots_.clear();
}

void AudioSource::PlayOneShot(const Shared<AudioClip>& sound) {
    if (!sound || !IsActive()) return;
    oneShots_.emplace_back(sound).Play();
}

bool AudioSource::IsPlaying() const {
    const Voice* own = Own();
    return (own && own->IsPlaying()) ||
           std::any_of(oneShots_.begin(), oneShots_.end(), [](const Voice& shot) { return shot.IsPlaying(); });
}

double AudioSource::Position() const {
    const Voice* own = Own();
    return own ? own->Position() : 0;
}

void AudioSource::SetPosition(double seconds) {
    if (clip) MakeOwn().MoveTo(seconds);
}

void AudioSource::EndAt(double seconds) {
    if (clip) MakeOwn().EndAt(seconds);
}

void AudioSource::OnCreate() {
    if (mixer) mixer->Check(channel);
}

void AudioSource::OnEnable() {
    Sound::Add(*this);
    if (playOnEnable) Play();
}

void AudioSource::OnDisable() {
    Stop();
    Sound::Remove(*this);
}

void AudioSource::Prepare(std::vector<Voice*>& starting) {
    if (own_ && !Own()) own_.reset();
    const float gain = std::clamp(volume, 0.0f, 1.0f) * (mixer ? mixer->Gain(channel) : 1);
    const float speed = std::max(pitch, 0.0f);
    if (own_ && own_->Prepare({gain, speed, loop})) starting.push_back(&*own_);
    for (Voice& shot : oneShots_) {
        if (shot.Prepare({gain, speed, false})) starting.push_back(&shot);
    }
}

void AudioSource::Hear(double now) {
    if (own_) own_->Hear(now);
    for (Voice& shot : oneShots_) shot.Hear(now);
    std::erase_if(oneShots_, [](const Voice& shot) { return shot.HasEnded(); });
}

void AudioSource::Silence() {
    if (own_) own_->Silence();
    for (Voice& shot : oneShots_) shot.Silence();
}

const Voice* AudioSource::Own() const { return own_ && own_->Clip() == clip ? &*own_ : nullptr; }

Voice& AudioSource::MakeOwn() {
    if (!Own()) own_.emplace(clip);
    return *own_;
}

DESCRIBE(AudioSource, BASE(Component) FIELDS(clip, volume, pitch, loop, playOnEnable, mixer, channel)
                          HANDLERS(Play, Pause, Stop, PlayOneShot))

}  // namespace engine
