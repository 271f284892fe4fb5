/*
 * Turns the calls and fields of a source into voices: one for the clip, made when it is first
 * played or moved, and a list of one-shots. While the source is enabled, Sound calls Prepare,
 * which applies the fields and gathers the voices that have to start, so that those of all sources
 * start in one call. UpdatePosition then follows what is heard and drops the one-shots that have
 * ended.
 */
#include "engine/sound/AudioSource.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "engine/sound/Sound.h"

namespace engine {

void AudioSource::Play() {
    if (!IsActive()) return;
    for (Voice& shot : oneShots_) shot.Play();
    if (clip) MakeClipVoice().Play();
}

void AudioSource::Pause() {
    if (clipVoice_) clipVoice_->Pause();
    for (Voice& shot : oneShots_) shot.Pause();
}

void AudioSource::Stop() {
    clipVoice_.reset();
    oneShots_.clear();
}

void AudioSource::PlayOneShot(const Shared<AudioClip>& sound) {
    if (!sound || !IsActive()) return;
    oneShots_.emplace_back(sound).Play();
}

bool AudioSource::IsPlaying() const {
    const Voice* voice = ClipVoice();
    return (voice && voice->IsPlaying()) ||
           std::any_of(oneShots_.begin(), oneShots_.end(), [](const Voice& shot) { return shot.IsPlaying(); });
}

double AudioSource::Position() const {
    const Voice* voice = ClipVoice();
    return voice ? voice->Position() : 0;
}

void AudioSource::SetPosition(double seconds) {
    if (clip) MakeClipVoice().MoveTo(seconds);
}

void AudioSource::EndAt(double seconds) {
    if (clip) MakeClipVoice().EndAt(seconds);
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
    // Assigning `clip` leaves the old voice in place until here or MakeClipVoice(). ClipVoice()
    // already counts it as none, so Position() gives 0 meanwhile.
    if (clipVoice_ && !ClipVoice()) clipVoice_.reset();
    // A volume of 3 counts as 1; 0.5 with a mixer gain of 0.5 gives 0.25.
    const float gain = std::clamp(volume, 0.0f, 1.0f) * (mixer ? mixer->Gain(channel) : 1);
    const float speed = std::max(pitch, 0.0f);
    if (clipVoice_ && clipVoice_->Prepare({gain, speed, loop})) starting.push_back(&*clipVoice_);
    // Sound uses these pointers after all sources are prepared; a list doesn't move its elements.
    for (Voice& shot : oneShots_) {
        if (shot.Prepare({gain, speed, false})) starting.push_back(&shot);
    }
}

void AudioSource::UpdatePosition(double now) {
    if (clipVoice_) clipVoice_->UpdatePosition(now);
    for (Voice& shot : oneShots_) shot.UpdatePosition(now);
    std::erase_if(oneShots_, [](const Voice& shot) { return shot.HasEnded(); });
}

void AudioSource::Silence() {
    if (clipVoice_) clipVoice_->Silence();
    for (Voice& shot : oneShots_) shot.Silence();
}

const Voice* AudioSource::ClipVoice() const {
    return clipVoice_ && clipVoice_->Clip() == clip ? &*clipVoice_ : nullptr;
}

// Needs a clip, which the callers check.
Voice& AudioSource::MakeClipVoice() {
    if (!ClipVoice()) clipVoice_.emplace(clip);
    return *clipVoice_;
}

DESCRIBE(AudioSource, BASE(Component) FIELDS(clip, volume, pitch, loop, playOnEnable, mixer, channel)
                          HANDLERS(Play, Pause, Stop, PlayOneShot))

}  // namespace engine
