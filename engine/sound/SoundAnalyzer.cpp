#include "engine/sound/SoundAnalyzer.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Describe.h"

namespace engine {
namespace {

// In hertz. Between them, all bands are equally wide to the ear.
constexpr float lowest = 60, highest = 9000;

// How loud music usually is there, as the ear has it: each octave up needs less to be heard.
float Loudness(float magnitude, float frequency) {
    constexpr float decibelsPerOctave = 4, softest = -46, loudest = -8;
    const float decibels = 20 * std::log10(magnitude + 1e-6f) + decibelsPerOctave * std::log2(frequency / lowest);
    return std::clamp((decibels - softest) / (loudest - softest), 0.0f, 1.0f);
}

}  // namespace

// After a jump of the music, or a frame that took long, it goes on from where the music is.
void SoundAnalyzer::OnFrame() {
    if (!source) source = object().GetInChildren<AudioSource>();
    if (!source || !source->clip || !source->clip->IsDecoded() || !(onBeat.IsSet() || onSpectrum.IsSet())) return;
    constexpr int mostSteps = 10;
    const auto now = static_cast<std::int64_t>(source->Position() * source->clip->SampleRate());
    if (next_ < 0 || std::abs(now - next_) > mostSteps * OnsetDetector::step) next_ = now;
    for (; next_ <= now && source->clip; next_ += OnsetDetector::step) HearStep();
}

void SoundAnalyzer::HearStep() {
    const std::span<const float> all = spectrum_.At(*source->clip, next_);
    if (onsets_.Hear(all)) onBeat.Raise();
    const float width = static_cast<float>(source->clip->SampleRate()) / Spectrum::samples;  // of one magnitude
    const float growth = std::pow(highest / lowest, 1 / static_cast<float>(std::max(bandCount, 1)));
    bands_.clear();
    for (float from = lowest; std::ssize(bands_) < bandCount; from *= growth) {
        const auto first = static_cast<std::size_t>(from / width);
        const auto last = std::min(static_cast<std::size_t>(from * growth / width), all.size() - 1);
        const auto loudest = std::max_element(&all[std::min(first, last)], &all[last] + 1);
        bands_.push_back(Loudness(*loudest, from));
    }
    onSpectrum.Raise(bands_);
}

DESCRIBE(SoundAnalyzer, BASE(Component) FIELDS(source, bandCount, onBeat))

}  // namespace engine
