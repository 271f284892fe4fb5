#pragma once

#include <array>
#include <complex>
#include <cstdint>
#include <span>

#include "engine/sound/AudioClip.h"

namespace engine {

// How loud each frequency is at one moment of a clip.
class Spectrum {
public:
    static constexpr int samples = 1024;  // how many are analysed, around the moment
    static constexpr int count = samples / 2;

    // From low to high; 1 is the loudest possible tone. Before and after the clip there is silence.
    std::span<const float> At(const AudioClip& clip, std::int64_t sample);

private:
    std::array<std::complex<float>, samples> waves_;
    std::array<float, count> magnitudes_;
};

// Finds onsets, where a beat, a note or a word begins. Give it the spectrum of every `step` samples, from one `step`
// before the first place of interest on.
class OnsetDetector {
public:
    static constexpr int step = Spectrum::samples / 2;  // samples from one spectrum to the next

    bool Hear(std::span<const float> spectrum);  // true when there was an onset at the spectrum before this one

private:
    bool hasHeard_ = false;
    std::array<float, Spectrum::count> last_{};
    std::array<float, 43> changes_{};  // in the last half second or so
};

}  // namespace engine
