#include "engine/sound/Spectrum.h"

#include <algorithm>
#include <numbers>
#include <numeric>
#include <utility>

namespace engine {
namespace {

// An onset is a change of loudness that stands out from the changes before it.
constexpr int leastDistance = 5;      // steps from one onset to the next
constexpr float leastRatio = 1.8f;    // to the mean of the changes
constexpr float leastChange = 0.02f;  // so that silence has no onsets
constexpr float softSoundGain = 100;  // a higher one gives soft sounds more weight

using Waves = std::array<std::complex<float>, Spectrum::samples>;

// The fast Fourier transform, in place.
void Transform(Waves& waves) {
    constexpr std::size_t size = Spectrum::samples;
    static const auto turns = [] {
        std::array<std::complex<float>, size / 2> all;
        for (std::size_t i = 0; i < all.size(); ++i) {
            all[i] = std::polar(1.0f, -2 * std::numbers::pi_v<float> * static_cast<float>(i) / size);
        }
        return all;
    }();
    for (std::size_t i = 1, reversed = 0; i < size; ++i) {
        std::size_t bit = size / 2;
        for (; reversed & bit; bit /= 2) reversed ^= bit;
        reversed ^= bit;
        if (i < reversed) std::swap(waves[i], waves[reversed]);
    }
    for (std::size_t half = 1; half < size; half *= 2) {
        for (std::size_t start = 0; start < size; start += 2 * half) {
            for (std::size_t i = start; i < start + half; ++i) {
                const auto turned = waves[i + half] * turns[(i - start) * (size / 2 / half)];
                waves[i + half] = waves[i] - turned;
                waves[i] += turned;
            }
        }
    }
}

}  // namespace

std::span<const float> Spectrum::At(const AudioClip& clip, std::int64_t sample) {
    static const auto window = [] {  // fades both ends out, or their cut would sound at every frequency
        std::array<float, samples> all;
        for (int i = 0; i < samples; ++i) {
            all[static_cast<std::size_t>(i)] =
                0.5f - 0.5f * std::cos(2 * std::numbers::pi_v<float> * static_cast<float>(i) / samples);
        }
        return all;
    }();
    const auto channels = static_cast<std::size_t>(clip.Channels());
    const auto all = clip.Samples();
    const std::int64_t first = sample - samples / 2;
    for (std::size_t i = 0; i < waves_.size(); ++i) {
        const auto at = static_cast<std::size_t>(first + static_cast<std::int64_t>(i)) * channels;
        const float loudness = at < all.size() ? (all[at] + all[at + channels - 1]) / 65536.0f : 0;
        waves_[i] = loudness * window[i];
    }
    Transform(waves_);
    for (std::size_t i = 0; i < magnitudes_.size(); ++i) magnitudes_[i] = std::abs(waves_[i]) * 4 / samples;
    return magnitudes_;
}

bool OnsetDetector::Hear(std::span<const float> spectrum) {
    float change = 0;
    for (std::size_t i = 0; i < last_.size(); ++i) {
        const float loudness = std::log1p(spectrum[i] * softSoundGain);
        change += std::max(loudness - last_[i], 0.0f) / Spectrum::count;
        last_[i] = loudness;
    }
    if (!std::exchange(hasHeard_, true)) change = 0;
    std::shift_left(changes_.begin(), changes_.end(), 1);
    changes_.back() = change;
    const auto candidate = changes_.end() - 2;
    const float mean = std::accumulate(changes_.begin(), changes_.end(), 0.0f) / changes_.size();
    return *candidate > std::max(mean * leastRatio, leastChange) &&
           std::max_element(candidate - leastDistance, changes_.end()) == candidate;
}

}  // namespace engine
