#pragma once

#include <random>
#include <string>
#include <vector>

namespace compose {

constexpr int sampleRate = 44100;

using Samples = std::vector<float>;
using Random = std::minstd_rand;

// Plays one key on an instrument of our own: 60 is the middle C, and the length is in seconds. Randomness makes no two
// strokes quite the same.
Samples Play(const std::string& instrument, float key, float length, Random& random);
void CheckInstrument(const std::string& name);  // throws when there is none, and says which there are

// Lets frequencies below, around or above one of its own pass.
class Filter {
public:
    void Set(float frequency, float resonance);
    void Put(float in);
    float low = 0, band = 0, high = 0;

private:
    float g_ = 0, k_ = 1, a_ = 1, band2_ = 0, low2_ = 0;
};

}  // namespace compose
