#include "engine/sound/AudioProcessor.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Describe.h"

namespace engine {

void AudioProcessor::OnCreate() {
    if (!source) source = object().Get<AudioSource>();
}

void AudioProcessor::OnFrame() {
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
    RaiseBands(spectrum_.At(*clip, now));
}

// Each band begins at the same multiple of the one below it, since the ear hears ratios.
void AudioProcessor::RaiseBands(std::span<const float> spectrum) {
    loudness_.resize(static_cast<std::size_t>(std::max(bands, 1)));
    const auto edge = [&](std::size_t band) {
        return std::pow(static_cast<float>(spectrum.size()),
                        static_cast<float>(band) / static_cast<float>(loudness_.size()));
    };
    for (std::size_t band = 0; band < loudness_.size(); ++band) {
        const auto from = spectrum.begin() + static_cast<std::ptrdiff_t>(edge(band));
        const auto to = spectrum.begin() + static_cast<std::ptrdiff_t>(edge(band + 1));
        loudness_[band] = *std::max_element(from, std::max(from + 1, to));
    }
    onSpectrum.Raise(loudness_);
}

DESCRIBE(AudioProcessor, BASE(Component) FIELDS(source, bands, onBeat, onSpectrum))

}  // namespace engine
