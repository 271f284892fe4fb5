#include "tools/compose/Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <random>
#include <stdexcept>

namespace compose {
namespace {

constexpr float pi = std::numbers::pi_v<float>;
constexpr float rate = sampleRate;

float Frequency(float key) { return 440 * std::exp2((key - 69) / 12); }

// A saw wave without the harsh ringing of a naive one.
class Saw {
public:
    float Next(float frequency) {
        const float step = frequency / rate;
        phase += step;
        if (phase >= 1) phase -= 1;
        float wave = 2 * phase - 1;
        if (phase < step) {
            const float t = phase / step;
            wave -= t + t - t * t - 1;
        } else if (phase > 1 - step) {
            const float t = (phase - 1) / step;
            wave -= t * t + t + t + 1;
        }
        return wave;
    }
    float phase = 0;  // 0 to 1
};

// Lets frequencies below, around or above one of its own pass.
class Filter {
public:
    void Set(float frequency, float resonance) {
        g_ = std::tan(pi * std::min(frequency, rate * 0.45f) / rate);
        k_ = 1 / resonance;
        a_ = 1 / (1 + g_ * (g_ + k_));
    }
    void Put(float in) {
        const float v3 = in - low2_;
        const float v1 = a_ * band2_ + g_ * a_ * v3;
        const float v2 = low2_ + g_ * a_ * band2_ + g_ * g_ * a_ * v3;
        band2_ = 2 * v1 - band2_;
        low2_ = 2 * v2 - low2_;
        band = v1 * k_;
        low = v2;
        high = in - k_ * v1 - v2;
    }
    float low = 0, band = 0, high = 0;

private:
    float g_ = 0, k_ = 1, a_ = 1, band2_ = 0, low2_ = 0;
};

// Rises, then falls to a level that it keeps, and fades when the note is over.
float Envelope(float time, float length, float attack, float decay, float level, float release) {
    const float held = time < attack ? time / attack : level + (1 - level) * std::exp(-(time - attack) / decay);
    return time < length ? held : held * std::exp(-(time - length) / release);
}

using Samples = std::vector<float>;
using Random = std::minstd_rand;

float Noise(Random& random) { return std::uniform_real_distribution(-1.0f, 1.0f)(random); }

// Asks for every sample by its time and its number.
template <class Sample>
Samples Fill(float seconds, Sample sample) {
    Samples out(static_cast<std::size_t>(seconds * rate));
    for (std::size_t i = 0; i < out.size(); ++i) out[i] = sample(static_cast<float>(i) / rate, i);
    return out;
}

Samples Kick(float, float, Random& random) {
    float phase = 0;
    return Fill(0.4f, [&](float t, std::size_t) {
        phase += (46 + 190 * std::exp(-t * 32)) / rate;
        const float click = Noise(random) * std::exp(-t * 900) * 0.4f;
        return std::tanh(1.8f * std::sin(2 * pi * phase) * std::exp(-t * 9)) + click;
    });
}

Samples Snare(float, float, Random& random) {
    Filter body;
    body.Set(2300, 0.7f);
    return Fill(0.3f, [&](float t, std::size_t) {
        body.Put(Noise(random));
        const float tone = std::sin(2 * pi * (180 * t + 8 * (1 - std::exp(-t * 40)))) * std::exp(-t * 22);
        return 0.75f * (body.band + 0.5f * body.high) * std::exp(-t * 17) + 0.5f * tone;
    });
}

Samples Clap(float, float, Random& random) {
    Filter hands;
    hands.Set(1250, 1.6f);
    return Fill(0.28f, [&](float t, std::size_t) {
        hands.Put(Noise(random));
        const float burst = t < 0.03f ? std::exp(-std::fmod(t, 0.01f) * 320) : std::exp(-(t - 0.03f) * 22);
        return 1.5f * hands.band * burst;
    });
}

Samples Hat(float, float length, Random& random) {
    const float decay = length > 0.3f ? 9.0f : 55.0f;
    Filter metal;
    metal.Set(8200, 0.8f);
    return Fill(3.5f / decay, [&](float t, std::size_t) {
        metal.Put(Noise(random));
        return 0.5f * metal.high * std::exp(-t * decay);
    });
}

Samples Bass(float key, float length, Random&) {
    const float frequency = Frequency(key);
    Saw saw;
    Filter filter;
    return Fill(length + 0.08f, [&](float t, std::size_t i) {
        if (i % 16 == 0) filter.Set(180 + 1500 * std::exp(-t * 9), 1.1f);
        filter.Put(0.7f * saw.Next(frequency));
        const float round = std::sin(2 * pi * frequency * t);
        return std::tanh(1.4f * (filter.low + 0.6f * round)) * Envelope(t, length, 0.004f, 0.5f, 0.6f, 0.02f);
    });
}

Samples Pluck(float key, float length, Random&) {
    const float frequency = Frequency(key);
    std::array<Saw, 2> saws;
    Filter filter;
    return Fill(length + 0.5f, [&](float t, std::size_t i) {
        if (i % 16 == 0) filter.Set(500 + 4200 * std::exp(-t * 11), 0.9f);
        filter.Put(0.35f * (saws[0].Next(frequency * 1.003f) + saws[1].Next(frequency * 0.997f)));
        return filter.low * Envelope(t, length, 0.003f, 0.22f, 0.25f, 0.1f);
    });
}

Samples Pad(float key, float length, Random& random) {
    const float frequency = Frequency(key);
    std::array<Saw, 3> saws;
    for (Saw& saw : saws) saw.phase = 0.5f + 0.5f * Noise(random);
    Filter filter;
    return Fill(length + 0.9f, [&](float t, std::size_t i) {
        if (i % 16 == 0) filter.Set(900 + 300 * std::sin(t * 1.3f), 0.7f);
        filter.Put(0.22f *
                   (saws[0].Next(frequency) + saws[1].Next(frequency * 1.006f) + saws[2].Next(frequency * 0.994f)));
        return filter.low * Envelope(t, length, 0.25f, 1, 0.9f, 0.25f);
    });
}

Samples Bell(float key, float length, Random&) {
    const float frequency = Frequency(key);
    return Fill(length + 1.2f, [&](float t, std::size_t) {
        const float ring = 1.6f * std::exp(-t * 7) * std::sin(2 * pi * frequency * 3.5f * t);
        return 0.5f * std::sin(2 * pi * frequency * t + ring) * std::exp(-t * 4.5f) * std::min(t * 900, 1.0f);
    });
}

// Sings a vowel that belongs to its key, so that a melody speaks and a phrase that returns says the same again.
Samples Voice(float key, float length, float size, Random& random) {
    constexpr float vowels[4][3] = {
        {800, 1250, 2800}, {450, 850, 2600}, {530, 1850, 2550}, {330, 2250, 3000}};  // a o e i
    constexpr float loudness[3] = {1, 0.65f, 0.28f};
    const float* vowel = vowels[static_cast<int>(key) % 4];
    Saw cords;
    std::array<Filter, 3> throat;
    return Fill(length + 0.12f, [&](float t, std::size_t i) {
        const float scoop = -1.2f * std::exp(-t * 38);
        const float vibrato = 0.22f * std::sin(2 * pi * 5.6f * t) * std::clamp((t - 0.18f) * 4, 0.0f, 1.0f);
        const float opening = 1 - 0.25f * std::exp(-t * 30);  // the mouth opens
        if (i % 16 == 0) {
            for (int f = 0; f < 3; ++f) throat[f].Set(vowel[f] * size * opening, 5.5f);
        }
        const float source = cords.Next(Frequency(key + scoop + vibrato)) + 0.04f * Noise(random);
        float sung = 0.18f * source;
        for (int f = 0; f < 3; ++f) {
            throat[f].Put(source);
            sung += loudness[f] * throat[f].band;
        }
        return std::tanh(0.9f * sung) * Envelope(t, length - 0.02f, 0.012f, 0.3f, 0.8f, 0.03f);
    });
}

Samples Play(const std::string& instrument, float key, float length, Random& random) {
    if (instrument == "kick") return Kick(key, length, random);
    if (instrument == "snare") return Snare(key, length, random);
    if (instrument == "clap") return Clap(key, length, random);
    if (instrument == "hat") return Hat(key, length, random);
    if (instrument == "openhat") return Hat(key, 1, random);
    if (instrument == "bass") return Bass(key, length, random);
    if (instrument == "pluck") return Pluck(key, length, random);
    if (instrument == "pad") return Pad(key, length, random);
    if (instrument == "bell") return Bell(key, length, random);
    if (instrument == "girl") return Voice(key, length, 1.12f, random);
    if (instrument == "boy") return Voice(key, length, 0.94f, random);
    throw std::runtime_error("no instrument: " + instrument);
}

// Repeats from side to side, each time softer and duller.
void AddEcho(Sound& mix, const Sound& sent, float seconds) {
    const auto delay = static_cast<std::size_t>(seconds * rate);
    Sound line(delay);
    Stereo dull;
    for (std::size_t i = 0; i < mix.size(); ++i) {
        Stereo& heard = line[i % delay];
        dull.left += 0.35f * (heard.left - dull.left);
        dull.right += 0.35f * (heard.right - dull.right);
        const Stereo back = dull;
        mix[i].left += back.left;
        mix[i].right += back.right;
        heard = {0.6f * sent[i].left + 0.45f * back.right, 0.6f * sent[i].right + 0.45f * back.left};
    }
}

// A small hall: eight echoes that feed each other.
void AddRoom(Sound& mix, const Sound& sent) {
    constexpr std::array<std::size_t, 8> lengths = {1123, 1327, 1559, 1801, 2039, 2287, 2593, 2917};
    std::array<Samples, 8> lines;
    std::array<float, 8> dull{};
    for (std::size_t l = 0; l < 8; ++l) lines[l].resize(lengths[l]);
    for (std::size_t i = 0; i < mix.size(); ++i) {
        std::array<float, 8> heard;
        float sum = 0;
        for (std::size_t l = 0; l < 8; ++l) {
            dull[l] += 0.55f * (lines[l][i % lengths[l]] - dull[l]);
            heard[l] = dull[l];
            sum += heard[l];
        }
        for (std::size_t l = 0; l < 8; ++l) {
            const float in = l % 2 ? sent[i].left : sent[i].right;
            lines[l][i % lengths[l]] = in + 0.86f * (heard[l] - sum / 4);
            (l % 2 ? mix[i].left : mix[i].right) += 0.22f * heard[l];
        }
    }
}

// As loud as every other song, and never louder than what can be played.
void Master(Sound& mix) {
    constexpr float loudness = 0.17f;  // root mean square of the parts that are not silent
    double sum = 0;
    std::size_t count = 0;
    for (const Stereo& s : mix) {
        const float power = (s.left * s.left + s.right * s.right) / 2;
        if (power < 1e-5f) continue;
        sum += power;
        ++count;
    }
    const float gain = count ? loudness / static_cast<float>(std::sqrt(sum / static_cast<double>(count))) : 1;
    float level = 0;
    for (Stereo& s : mix) {
        const float peak = std::max(std::abs(s.left), std::abs(s.right)) * gain;
        level = std::max(peak, level * 0.9996f);
        const float held = gain * (level > 0.9f ? 0.9f / level : 1);
        s = {s.left * held, s.right * held};
    }
}

// How loud everything else is at each moment: softer right after a kick, so that it can be heard.
Samples RoomForKicks(const Score& score, std::size_t size) {
    constexpr float seconds = 0.22f, least = 0.45f;
    Samples loudness(size, 1);
    const auto kick = score.tracks.find("kick");
    if (kick == score.tracks.end()) return loudness;
    const float beat = static_cast<float>(60 / score.tempo);
    for (const Note& note : kick->second.notes) {
        const auto start = static_cast<std::size_t>(note.beat * beat * rate);
        for (std::size_t i = 0; i < static_cast<std::size_t>(seconds * rate) && start + i < size; ++i) {
            const float share = static_cast<float>(i) / (seconds * rate);
            loudness[start + i] = std::min(loudness[start + i], least + (1 - least) * share);
        }
    }
    return loudness;
}

// What all tracks play, and what of it goes into the echo and the room.
struct Mix {
    explicit Mix(std::size_t size) : dry(size), echo(size), room(size) {}

    // Adds a played key from one sample on, between -1 on the left and 1 on the right.
    void Add(const Samples& played, std::size_t start, float side, float volume, const Track& track) {
        const float left = volume * std::cos((side + 1) * pi / 4), right = volume * std::sin((side + 1) * pi / 4);
        const auto add = [&](Stereo& to, float sample, float share) {
            to.left += sample * left * share;
            to.right += sample * right * share;
        };
        for (std::size_t i = 0; i < played.size() && start + i < dry.size(); ++i) {
            add(dry[start + i], played[i], 1);
            add(echo[start + i], played[i], track.echo);
            add(room[start + i], played[i], track.room);
        }
    }

    Sound dry, echo, room;
};

void PlayTrack(Mix& mix, const Track& track, float beat, const Samples& roomForKicks, Random& random) {
    const bool makesWay = track.instrument == "bass" || track.instrument == "pad" || track.instrument == "pluck";
    for (const Note& note : track.notes) {
        const std::vector<int> keys = note.keys.empty() ? std::vector{60} : note.keys;
        const auto count = static_cast<float>(keys.size());
        const auto start = static_cast<std::size_t>(note.beat * beat * rate);
        for (std::size_t k = 0; k < keys.size(); ++k) {
            Samples played =
                Play(track.instrument, static_cast<float>(keys[k]), static_cast<float>(note.length) * beat, random);
            for (std::size_t i = 0; makesWay && i < played.size() && start + i < roomForKicks.size(); ++i) {
                played[i] *= roomForKicks[start + i];
            }
            const float spread = count > 1 ? 0.5f * (static_cast<float>(k) / (count - 1) - 0.5f) : 0;  // of a chord
            mix.Add(played, start, std::clamp(track.pan + spread, -1.0f, 1.0f),
                    track.volume * note.strength / std::sqrt(count), track);
        }
    }
}

}  // namespace

Sound Render(const Score& score, bool loops) {
    const float beat = static_cast<float>(60 / score.tempo);
    const auto length = static_cast<std::size_t>(std::llround(score.beats * beat * rate));
    const auto tail = static_cast<std::size_t>(3 * rate);
    Mix parts(length + tail);
    const Samples roomForKicks = RoomForKicks(score, length + tail);
    Random random(7);
    for (const auto& [name, track] : score.tracks) PlayTrack(parts, track, beat, roomForKicks, random);

    Sound& mix = parts.dry;
    AddEcho(mix, parts.echo, 0.75f * beat);
    AddRoom(mix, parts.room);
    if (loops) {
        for (std::size_t i = 0; i < tail && length > 0; ++i) {
            mix[i % length].left += mix[length + i].left;
            mix[i % length].right += mix[length + i].right;
        }
        mix.resize(length);
    }
    Master(mix);
    const auto isHeard = [](const Stereo& s) { return std::max(std::abs(s.left), std::abs(s.right)) > 0.001f; };
    if (!loops) mix.erase(std::find_if(mix.rbegin(), mix.rend(), isHeard).base(), mix.end());
    return std::move(mix);
}

}  // namespace compose
