#include "engine/sound/AudioProcessor.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Describe.h"

namespace engine {
namespace {

// Treble takes less to be heard than bass, and there is less of it in music.
float LoudnessToEar(float magnitude, float hertz) {
    constexpr float decibelsPerOctave = 4, softest = -46, loudest = -8;
    const float decibels = 20 * std::log10(magnitude + 1e-6f) + decibelsPerOctave * std::log2(hertz / 60);
    return std::clamp((decibels - softest) / (loudest - softest), 0.0f, 1.0f);
}

}  // namespace

void AudioProcessor::OnCreate() {
    if (!source) source = object().GetInChildren<AudioSource>();
}

void AudioProcessor::OnFrame() {
    if (!onBeat.IsSet() && !onSpectrum.IsSet()) return;
    if (!source || !source->clip || !source->clip->IsDecoded()) return;
    const Shared<AudioClip> clip = source->clip;  // a listener may take it away from the source
    const std::int64_t now = std::llround(source->Position() * clip->SampleRate());
    const bool wasMoved = next_ > now + OnsetDetector::step || next_ < now - clip->SampleRate();
    if (wasMoved || !source->IsPlaying()) {
        detector_ = {};
        next_ = now - OnsetDetector::step;
    }
    if (!source->IsPlaying()) return;
    bool isBeat = false;
    for (; next_ <= now; next_ += OnsetDetector::step) isBeat |= detector_.Hear(spectrum_.At(*clip, next_));
    if (isBeat) onBeat.Raise();
    RaiseBands(spectrum_.At(*clip, now), clip->SampleRate());
}

// Each band begins at the same multiple of the one below it, since the ear hears ratios.
void AudioProcessor::RaiseBands(std::span<const float> spectrum, int sampleRate) {
    loudness_.resize(static_cast<std::size_t>(std::max(bands, 1)));
    const auto edge = [&](std::size_t band) {
        return std::pow(static_cast<float>(spectrum.size()),
                        static_cast<float>(band) / static_cast<float>(loudness_.size()));
    };
    for (std::size_t band = 0; band < loudness_.size(); ++band) {
        const auto from = spectrum.begin() + static_cast<std::ptrdiff_t>(edge(band));
        const auto to = spectrum.begin() + static_cast<std::ptrdiff_t>(edge(band + 1));
        const float hertz = edge(band) * static_cast<float>(sampleRate) / Spectrum::samples;
        loudness_[band] = LoudnessToEar(*std::max_element(from, std::max(from + 1, to)), hertz);
    }
    onSpectrum.Raise(loudness_);
}

DESCRIBE(AudioProcessor, BASE(Component) FIELDS(source, bands, onBeat, onSpectrum))

}  // namespace engine
