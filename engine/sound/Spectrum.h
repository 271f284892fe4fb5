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
    static constexpr int samples = 1024;  // that are looked at, around the moment
    static constexpr int count = samples / 2;

    // From low to high, each 1 for a tone as loud as can be. What lies outside of the clip is silence.
    std::span<const float> At(const AudioClip& clip, std::int64_t sample);

private:
    std::array<std::complex<float>, samples> waves_;
    std::array<float, count> magnitudes_;
};

// Finds where something new sets in: a beat, a note, a word. Listens to one spectrum after the other, from one `step`
// before the place of interest.
class OnsetDetector {
public:
    static constexpr int step = Spectrum::samples / 2;  // from one spectrum to the next

    bool Hear(std::span<const float> spectrum);  // true when something set in at the spectrum before this one

private:
    bool hasHeard_ = false;
    std::array<float, Spectrum::count> last_{};
    std::array<float, 43> changes_{};  // of about the last half second
};

}  // namespace engine
