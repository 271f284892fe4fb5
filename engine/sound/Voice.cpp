#include "engine/sound/Voice.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>

namespace engine {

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
    const double sample = std::round(seconds * clip_->SampleRate());
    const double last = static_cast<double>(clip_->Samples().size() / clip_->Channels()) - 1;
    position_ = std::max(0.0, std::min(sample, last)) / clip_->SampleRate();
    end_ = std::numeric_limits<double>::infinity();
    ended_ = false;
    Silence();
}

bool Voice::Prepare(const Manner& manner) {
    const bool starts = playing_ && !source_;
    if (starts) {
        alGenSources(1, &source_);
        alSourcei(source_, AL_BUFFER, static_cast<ALint>(clip_->Buffer()));
        alSourcei(source_, AL_SAMPLE_OFFSET, static_cast<ALint>(std::lround(position_ * clip_->SampleRate())));
    }
    if (source_ && (starts || manner != manner_)) {
        alSourcef(source_, AL_GAIN, manner.gain);
        alSourcef(source_, AL_PITCH, manner.pitch);
        alSourcei(source_, AL_LOOPING, manner.loop);
    }
    manner_ = manner;
    return starts;
}

void Voice::ReadDevice() {
    static const auto getDoubles = reinterpret_cast<LPALGETSOURCEDVSOFT>(alGetProcAddress("alGetSourcedvSOFT"));
    double report[2];  // seconds of the clip, and the moment on the device's clock
    getDoubles(source_, AL_SEC_OFFSET_CLOCK_SOFT, report);
    ALint state;
    alGetSourcei(source_, AL_SOURCE_STATE, &state);  // asked last, since an ended source reports second 0

    const double length = clip_->Length();
    mixedToEnd_ = state == AL_STOPPED || report[0] >= end_;
    if (mixedToEnd_) {
        alSourceStop(source_);
        playhead_.ReportEnd(lap_ + std::min(end_, length), manner_.pitch);
        return;
    }
    if (lap_ + report[0] < mixed_) lap_ += length;
    mixed_ = lap_ + report[0];
    playhead_.Report(report[1], mixed_);
}

void Voice::Hear(double now) {
    if (!source_) return;
    if (!mixedToEnd_) ReadDevice();
    const double place = playhead_.At(now), length = clip_->Length(), end = std::min(end_, length);
    const bool atEnd = place >= lap_ + end;
    position_ = atEnd && !manner_.loop ? end : std::fmod(place, length);
    if (atEnd && mixedToEnd_) {
        position_ = end;
        playing_ = false;
        ended_ = true;
        Silence();
    }
}

void Voice::Silence() {
    if (source_) alDeleteSources(1, &source_);
    source_ = 0;
    playhead_.Clear();
    lap_ = 0;
    mixed_ = position_;
    mixedToEnd_ = false;
}

}  // namespace engine
