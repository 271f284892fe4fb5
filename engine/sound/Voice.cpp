#include "engine/sound/Voice.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>

#include "engine/sound/LoopedClip.h"
#include "engine/sound/Sound.h"

namespace engine {
namespace {

// What a source repeats, in seconds.
struct Loop {
    double start, end;

    double Length() const { return end - start; }
    double Place(double played) const { return played < end ? played : start + std::fmod(played - start, Length()); }
};

Loop LoopOf(const AudioClip& clip) {
    const auto* looped = dynamic_cast<const LoopedClip*>(&clip);
    if (!looped) return {0, clip.Length()};
    const double rate = clip.SampleRate();
    return {looped->loop.start / rate, looped->loop.end / rate};
}

}  // namespace

void Voice::Play() {
    if (ended_) MoveTo(0);
    ended_ = clip_->Samples().empty();
    playing_ = !ended_;
}

void Voice::Pause() {
    playing_ = false;
    Silence();
}

void Voice::MoveTo(double seconds) {
    const double lastSample = clip_->Length() - 1.0 / clip_->SampleRate();
    position_ = std::max(0.0, std::min(seconds, lastSample));
    end_ = std::numeric_limits<double>::infinity();
    ended_ = false;
    Silence();
}

bool Voice::Prepare(const Settings& settings) {
    const bool starts = playing_ && !source_;
    if (starts) alGenSources(1, &source_);
    if (!source_) return false;  // paused, or too many sounds play already and it has to wait
    if (starts) {
        alSourcei(source_, AL_BUFFER, static_cast<ALint>(clip_->Buffer()));
        alSourcei(source_, AL_SAMPLE_OFFSET, static_cast<ALint>(std::lround(position_ * clip_->SampleRate())));
    }
    if (starts || settings != settings_) {
        alSourcef(source_, AL_GAIN, settings.gain);
        alSourcef(source_, AL_PITCH, settings.pitch);
        alSourcei(source_, AL_LOOPING, settings.loop);
    }
    settings_ = settings;
    return starts;
}

void Voice::ReadDevice() {
    static const auto getDoubles = reinterpret_cast<LPALGETSOURCEDVSOFT>(alGetProcAddress("alGetSourcedvSOFT"));
    double report[2];  // seconds of the clip, and the moment on the device's clock
    getDoubles(source_, AL_SEC_OFFSET_CLOCK_SOFT, report);
    ALint state;
    alGetSourcei(source_, AL_SOURCE_STATE, &state);  // asked last, since an ended source reports second 0

    if (state == AL_STOPPED && Sound::IsLost()) return;  // it will go on elsewhere
    const double end = std::min(end_, clip_->Length());
    mixedToEnd_ = state == AL_STOPPED || report[0] >= end;
    if (mixedToEnd_) {
        alSourceStop(source_);
        return playhead_.ReportEnd(lap_ + end, settings_.pitch, report[1]);
    }
    if (lap_ + report[0] < mixed_) lap_ += LoopOf(*clip_).Length();
    mixed_ = lap_ + report[0];
    playhead_.Report(report[1], mixed_);
}

void Voice::UpdatePosition(double now) {
    if (!source_) return;
    if (!mixedToEnd_) ReadDevice();
    const double place = playhead_.At(now), end = std::min(end_, clip_->Length());
    const bool atEnd = place >= lap_ + end;
    const bool repeats = settings_.loop || lap_ > 0;
    position_ = atEnd && (mixedToEnd_ || !settings_.loop) ? end : repeats ? LoopOf(*clip_).Place(place) : place;
    if (atEnd && mixedToEnd_) {
        ended_ = true;
        Pause();
    }
}

void Voice::Silence() {
    if (source_) alDeleteSources(1, &source_);
    source_ = 0;
    position_ = std::round(position_ * clip_->SampleRate()) / clip_->SampleRate();  // where it can start again
    playhead_.Restart(position_);
    lap_ = 0;
    mixed_ = position_;
    mixedToEnd_ = false;
}

}  // namespace engine
