#include "engine/sound/AudioMixer.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Describe.h"

namespace engine {

void AudioMixer::SetVolume(std::string_view channel, float decibels) {
    Check(channel);
    for (MixerChannel& each : channels) {
        if (each.name == channel) each.decibels = decibels;
    }
}

float AudioMixer::Gain(std::string_view channel) const {
    for (const MixerChannel& each : channels) {
        if (each.name == channel) return each.decibels > -80 ? std::pow(10.0f, (each.decibels + decibels) / 20) : 0;
    }
    return 1;
}

void AudioMixer::Check(std::string_view channel) const {
    if (std::any_of(channels.begin(), channels.end(), [&](const auto& each) { return each.name == channel; })) return;
    Log::Error("The mixer \"{0}\" has no channel \"{1}\"", name, channel);
}

DESCRIBE(MixerChannel, FIELDS(name, decibels))
DESCRIBE(AudioMixer, BASE(Asset) FIELDS(channels, decibels))

}  // namespace engine
