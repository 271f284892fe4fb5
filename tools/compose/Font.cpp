#include "tools/compose/Font.h"

#include <cmath>
#include <sstream>

#include "tools/compose/Instruments.h"

namespace compose {
namespace {

constexpr int lowest = 48, highest = 84, distance = 3;  // keys
constexpr float length = 0.85f;                         // seconds of each vowel
constexpr float loudness = 0.32f;                       // that of the recorded voices in a song
constexpr std::size_t loopStart = sampleRate * 2 / 5;

// About two swings of the vibrato, and a whole number of waves.
std::size_t LoopLength(int key) {
    const double wave = sampleRate / (440 * std::exp2((key - 69) / 12.0));
    return static_cast<std::size_t>(std::lround(std::round(0.357 * sampleRate / wave) * wave));
}

// Lets the end of the loop become what comes before its start, so that it joins without a seam.
void Join(Samples& sung, std::size_t start, std::size_t end) {
    constexpr std::size_t seam = sampleRate / 20;
    for (std::size_t i = 0; i < seam; ++i) {
        const float share = static_cast<float>(i + 1) / seam;
        sung[end - seam + i] = std::lerp(sung[end - seam + i], sung[start - seam + i], share);
    }
}

}  // namespace

Font MakeFont(const std::string& instrument) {
    Font font;
    std::ostringstream regions;
    Random random;
    for (int key = lowest; key <= highest; key += distance) {
        Samples sung = Play(instrument, static_cast<float>(key), length, random);
        const std::size_t offset = font.sound.size(), loopEnd = loopStart + LoopLength(key);
        Join(sung, loopStart, loopEnd);
        for (const float sample : sung) font.sound.push_back({sample * loudness, sample * loudness});
        regions << (key == lowest ? "[\n" : ",\n") << "    {\"key\": " << key << ", \"offset\": " << offset
                << ", \"end\": " << font.sound.size() << ", \"loop_start\": " << offset + loopStart
                << ", \"loop_end\": " << offset + loopEnd << "}";
    }
    font.regions = regions.str() + "\n]\n";
    return font;
}

}  // namespace compose
