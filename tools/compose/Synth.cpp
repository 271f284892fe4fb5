#include "tools/compose/Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "tools/compose/Instruments.h"

namespace compose {
namespace {

constexpr float pi = std::numbers::pi_v<float>;
constexpr float rate = sampleRate;

std::size_t SampleAt(const Score& score, double beat) {
    return static_cast<std::size_t>(std::llround(score.SecondsAt(beat) * rate));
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

// In LUFS, as broadcasters measure it: the ear's sensitivity counts, and quiet moments don't. Looks at tenths of a
// second, so that it fits a click as well as a song.
float Loudness(const Sound& mix) {
    constexpr std::size_t piece = sampleRate / 10;
    std::array<Filter, 2> rumble, treble;
    for (Filter& f : rumble) f.Set(38, 0.5f);
    for (Filter& f : treble) f.Set(1880, 0.7f);
    std::vector<double> powers((mix.size() + piece - 1) / piece);
    for (std::size_t i = 0; i < mix.size(); ++i) {
        for (int side = 0; side < 2; ++side) {
            rumble[side].Put(side ? mix[i].right : mix[i].left);
            Filter& ear = treble[side];
            ear.Put(rumble[side].high);
            const double heard = ear.low + 1.26 * ear.band + 1.585 * ear.high;
            powers[i / piece] += heard * heard / piece;
        }
    }
    const auto mean = [&](double least) {
        double sum = 0;
        int count = 0;
        for (const double power : powers) {
            if (power < least) continue;
            sum += power;
            ++count;
        }
        return count ? sum / count : 0;
    };
    return static_cast<float>(-0.691 + 10 * std::log10(std::max(mean(0.1 * mean(1e-7)), 1e-10)));
}

// How far the sound must be turned down at each moment, so that its peaks can be played: softly around each of them,
// and around the seam of a loop, too.
Samples LimitOf(const Sound& mix) {
    // About -3 dB, and the game takes as much from a song: what is compressed for a file comes back with slightly
    // higher peaks, and these must stay below -5 dB.
    constexpr float highest = 0.72f;
    constexpr std::ptrdiff_t reach = sampleRate / 40;
    const auto size = static_cast<std::ptrdiff_t>(mix.size());
    const auto peak = [&](std::ptrdiff_t i) {
        const Stereo& s = mix[(i + size) % size];
        return std::max(std::abs(s.left), std::abs(s.right));
    };
    Samples gain(mix.size(), 1);
    for (std::ptrdiff_t i = 0; i < size; ++i) {
        if (peak(i) <= highest || peak(i) < peak(i - 1) || peak(i) < peak(i + 1)) continue;
        for (std::ptrdiff_t d = -reach; d <= reach; ++d) {
            const float near = 0.5f + 0.5f * std::cos(pi * static_cast<float>(d) / reach);
            float& there = gain[(i + d + size * reach) % size];
            there = std::min(there, 1 - (1 - highest / peak(i)) * near);
        }
    }
    return gain;
}

// How loud other instruments are at each moment: softer right after a kick, so that it can be heard.
Samples RoomForKicks(const Score& score, std::size_t size) {
    constexpr float seconds = 0.22f, least = 0.6f;
    Samples loudness(size, 1);
    const auto kick = score.tracks.find("kick");
    if (kick == score.tracks.end()) return loudness;
    for (const Note& note : kick->second.notes) {
        const std::size_t start = SampleAt(score, note.beat);
        for (std::size_t i = 0; i < static_cast<std::size_t>(seconds * rate) && start + i < size; ++i) {
            const float share = static_cast<float>(i) / (seconds * rate);
            loudness[start + i] = std::min(loudness[start + i], least + (1 - least) * share);
        }
    }
    return loudness;
}

// Gives an instrument what a phone can play of it. The small speaker leaves low tones out, and a band that has little
// else would vanish there behind its singers.
void AddOvertones(Samples& played) {
    constexpr float drive = 8, unevenness = 1, share = 0.3f;
    Filter speaker;
    speaker.Set(2000, 0.4f);
    for (float& sample : played) {
        speaker.Put(std::tanh(drive * sample + unevenness) - std::tanh(unevenness));
        sample += share * speaker.band;
    }
}

// What all tracks play, and what of it goes into the echo and the room.
class Mix {
public:
    Mix(const Score& score, std::size_t size)
        : dry(size), echo(size), room(size), roomForKicks_(RoomForKicks(score, size)) {}

    // Adds a played key from one sample on, between -1 on the left and 1 on the right.
    void Add(const Samples& played, std::size_t start, float side, float volume, const Track& track) {
        constexpr std::array instrumentsThatMakeWay = {"bass", "pad", "pluck", "keys", "guitar", "organ"};
        const bool makesWay = std::ranges::count(instrumentsThatMakeWay, track.instrument) > 0;
        const float angle = (std::clamp(side, -1.0f, 1.0f) + 1) * pi / 4;
        for (std::size_t i = 0; i < played.size() && start + i < dry.size(); ++i) {
            const float sample = played[i] * volume * (makesWay ? roomForKicks_[start + i] : 1);
            const Stereo heard{sample * std::cos(angle), sample * std::sin(angle)};
            const auto add = [&](Stereo& to, float share) {
                to.left += heard.left * share;
                to.right += heard.right * share;
            };
            add(dry[start + i], 1);
            add(echo[start + i], track.echo);
            add(room[start + i], track.room);
        }
    }

    Sound dry, echo, room;

private:
    Samples roomForKicks_;
};

void PlayTrack(Mix& mix, const Score& score, const Track& track, bool accompanies, Random& random) {
    // Two players a little out of tune, one on each side, sound wider than one in the middle.
    const std::vector<float> players = track.width > 0 ? std::vector{-1.0f, 1.0f} : std::vector{0.0f};
    for (const Note& note : track.notes) {
        const std::vector<int> keys = note.keys.empty() ? std::vector{60} : note.keys;
        const auto count = static_cast<float>(keys.size());
        const auto length = static_cast<float>(note.length * 60 / score.tempo);
        const float touch = std::uniform_real_distribution(0.85f, 1.0f)(random);
        const float volume =
            track.volume * note.strength * touch / std::sqrt(count * static_cast<float>(players.size()));
        for (std::size_t k = 0; k < keys.size(); ++k) {
            const float spread = count > 1 ? 0.5f * (static_cast<float>(k) / (count - 1) - 0.5f) : 0;  // of a chord
            for (const float player : players) {
                const float key = static_cast<float>(keys[k]) + 0.05f * player;
                Samples played = Play(track.instrument, key, length, random);
                if (accompanies) AddOvertones(played);
                mix.Add(played, SampleAt(score, note.beat), track.pan + spread + player * track.width, volume, track);
            }
        }
    }
}

// What the singers of a duel sing, or what all other tracks play, with their echo and room.
Sound Perform(const Score& score, std::size_t length, bool isSung) {
    const auto tail = static_cast<std::size_t>(3 * rate);
    Mix parts(score, length + tail);
    Random random(7);
    for (const auto& [name, track] : score.tracks) {
        const bool accompanies = score.IsDuel() && !isSung;
        if (score.IsSung(name) == isSung) PlayTrack(parts, score, track, accompanies, random);
    }
    Sound& mix = parts.dry;
    AddEcho(mix, parts.echo, static_cast<float>(score.SecondsAt(0.75)));
    AddRoom(mix, parts.room);
    if (score.loops) {
        for (std::size_t i = 0; i < tail && length > 0; ++i) {
            mix[i % length].left += mix[length + i].left;
            mix[i % length].right += mix[length + i].right;
        }
        mix.resize(length);
    }
    return std::move(mix);
}

}  // namespace

std::vector<Sound> Render(const Score& score) {
    const std::size_t length = SampleAt(score, score.beats);
    std::vector<Sound> sounds = {Perform(score, length, false)};
    Sound heard = sounds[0];  // all of them together
    if (score.IsDuel()) {
        sounds.push_back(Perform(score, length, true));
        for (std::size_t i = 0; i < heard.size(); ++i) {
            heard[i].left += sounds[1][i].left;
            heard[i].right += sounds[1][i].right;
        }
    }
    const auto turn = [](Sound& sound, auto gainAt) {
        for (std::size_t i = 0; i < sound.size(); ++i) {
            sound[i] = {sound[i].left * gainAt(i), sound[i].right * gainAt(i)};
        }
    };
    const float gain = std::pow(10.0f, (score.loudness - Loudness(heard)) / 20);
    turn(heard, [&](std::size_t) { return gain; });
    const Samples limit = LimitOf(heard);
    const auto isHeard = [](const Stereo& s) { return std::max(std::abs(s.left), std::abs(s.right)) > 0.002f; };
    const auto end = std::find_if(heard.rbegin(), heard.rend(), isHeard).base() - heard.begin();
    for (Sound& sound : sounds) {
        turn(sound, [&](std::size_t i) { return gain * limit[i]; });
        if (!score.loops) sound.resize(static_cast<std::size_t>(end));
    }
    return sounds;
}

}  // namespace compose
