#include "engine/sound/Voice.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>

#include "engine/sound/LoopedClip.h"
#include "engine/sound/Sound.h"
#include "engine/window/Window.h"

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

// The device brings a source from one volume to the next within the piece that it mixes at a time, of about 10 ms.
constexpr float fadeTime = 0.05f;

struct Fading {
    ALuint source;
    Shared<const SoundMemory> memory;
    float seconds = 0;
};
std::vector<Fading> fading;

}  // namespace

void Voice::Play() {
    if (ended_) MoveTo(0);
    clip_->Load();
    ended_ = clip_->IsDecoded() && clip_->Samples().empty();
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
    const bool starts = playing_ && !source_ && Start();
    if (!source_) return false;
    if (starts || settings != settings_) {
        alSourcef(source_, AL_GAIN, settings.gain);
        alSourcef(source_, AL_PITCH, settings.pitch);
        alSourcei(source_, AL_LOOPING, settings.loop);
    }
    settings_ = settings;
    return starts;
}

// What is still being decoded has to wait, and so has what is one sound too many. Headless, time waits for the decoder.
bool Voice::Start() {
    if (!clip_->IsDecoded() && !Window::IsHeadless()) return false;
    if (clip_->Samples().empty()) {
        playing_ = false;
        ended_ = true;
        return false;
    }
    alGenSources(1, &source_);
    if (!source_) return false;
    sounding_ = clip_->memory_.get();
    alSourcei(source_, AL_BUFFER, static_cast<ALint>(sounding_->Buffer()));
    alSourcef(source_, AL_MAX_GAIN, 10);  // it is 1 otherwise, and a mixer can make sounds louder than they are
    alSourcei(source_, AL_SAMPLE_OFFSET, static_cast<ALint>(std::lround(position_ * clip_->SampleRate())));
    return true;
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
    if (source_) fading.push_back({source_, std::move(sounding_)});
    source_ = 0;
    position_ = std::round(position_ * clip_->SampleRate()) / clip_->SampleRate();  // where it can start again
    playhead_.Restart(position_);
    lap_ = 0;
    mixed_ = position_;
    mixedToEnd_ = false;
}

void Voice::FadeOut(float seconds) {
    std::erase_if(fading, [&](Fading& each) {
        alSourcef(each.source, AL_GAIN, 0);
        each.seconds += seconds;
        if (each.seconds < fadeTime) return false;
        alDeleteSources(1, &each.source);
        return true;
    });
}

}  // namespace engine
