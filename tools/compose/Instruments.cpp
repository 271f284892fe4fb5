/*
 * Computes the sound of a single note from an instrument's name, a key and a length in seconds.
 * Play looks the name up in a table and calls the function found there, which usually hands Fill a
 * small function that is asked for one sample after the other. These functions mix saws, sines and
 * noise, often send them through a Filter, and let them fade by Envelope or a plain exponential.
 * Oscillators and filters live within one call, so notes influence each other only through the
 * Random that is passed along.
 */
#include "tools/compose/Instruments.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numbers>
#include <stdexcept>

namespace compose {

namespace {
constexpr float pi = std::numbers::pi_v<float>;
constexpr float rate = sampleRate;
}  // namespace

// Leaves the filter's memory alone, so it can be retuned in the middle of a note without a click.
// The resonance is a divisor and must not be zero.
void Filter::Set(float frequency, float resonance) {
    // The tangent grows without bound towards half the sample rate; the limit keeps it at about
    // 6.3 or less.
    g_ = std::tan(pi * std::min(frequency, rate * 0.45f) / rate);
    k_ = 1 / resonance;
    a_ = 1 / (1 + g_ * (g_ + k_));
}

// Takes one sample and renews all three outputs. low2_ and band2_ carry the state to the next
// call, so every sample must be put in exactly once and in order.
void Filter::Put(float in) {
    const float v3 = in - low2_;
    const float v1 = a_ * band2_ + g_ * a_ * v3;
    const float v2 = low2_ + g_ * a_ * band2_ + g_ * g_ * a_ * v3;
    band2_ = 2 * v1 - band2_;
    low2_ = 2 * v2 - low2_;
    // Scaled so that the middle of the band passes at its own volume whatever the resonance is.
    // This also makes low, band and high add up to the input.
    band = v1 * k_;
    low = v2;
    high = in - k_ * v1 - v2;
}

namespace {

// Key 69 is 440 Hz and twelve keys double it, so 81 gives 880. Fractions are fine, and slides and
// vibrato depend on them.
float Frequency(float key) { return 440 * std::exp2((key - 69) / 12); }
// Counts in whole turns and not in radians: Sine(0.25f) is 1.
float Sine(float turns) { return std::sin(2 * pi * turns); }

// Each call moves the generator on, so a noisy instrument sounds a little different every time,
// and the order in which notes are played matters.
float Noise(Random& random) { return std::uniform_real_distribution(-1.0f, 1.0f)(random); }

// A saw wave without the harsh ringing of a naive one.
class Saw {
public:
    explicit Saw(float start = 0) : phase_(start) {}

    float Next(float frequency) {
        const float step = frequency / rate;
        phase_ += step;
        // Subtracting once is enough only while the frequency stays below the sample rate.
        if (phase_ >= 1) phase_ -= 1;
        float wave = 2 * phase_ - 1;
        // The plain wave jumps from 1 to -1, which would ring. The samples within one step of the
        // jump are bent towards the middle: with a step of 0.1, phase 0.95 gives 0.65 instead of
        // 0.9, and phase 0.05 gives -0.65 instead of -0.9.
        if (phase_ < step) {
            const float t = phase_ / step;
            wave -= t + t - t * t - 1;
        } else if (phase_ > 1 - step) {
            const float t = (phase_ - 1) / step;
            wave -= t * t + t + t + 1;
        }
        return wave;
    }

private:
    float phase_;  // 0 to 1
};

// Starts anywhere in its wave, so that several saws in one note don't all jump together at the
// beginning.
Saw AnySaw(Random& random) { return Saw(0.5f + 0.5f * Noise(random)); }

// Rises, then falls to a level that it keeps, and fades when the note is over.
float Envelope(float time, float length, float attack, float decay, float level, float release) {
    // After each decay, 37% of the way down to the level is left: with attack 0.004, decay 0.5 and
    // level 0.6, the value at 0.504 seconds is about 0.75. An attack of zero is allowed, since the
    // division is then never reached; a decay of zero is not.
    const float held = time < attack ? time / attack : level + (1 - level) * std::exp(-(time - attack) / decay);
    // The fade multiplies what the note would have had anyway, so nothing jumps at its end, even
    // if it ends while still rising. Callers add time for this after the length: the bass has 0.08
    // seconds for a release of 0.02, which leaves about 2%.
    return time < length ? held : held * std::exp(-(time - length) / release);
}

// Asks for every sample by its time and its number.
template <class Sample>
Samples Fill(float seconds, Sample sample) {
    // The seconds must not be negative, as the size has no sign.
    Samples out(static_cast<std::size_t>(seconds * rate));
    // Runs strictly forward and asks once for each sample; the callers' phases and filters advance
    // with every call and rely on it.
    for (std::size_t i = 0; i < out.size(); ++i) out[i] = sample(static_cast<float>(i) / rate, i);
    return out;
}

// Like the other drums, it ignores the length and lasts as long as it needs.
Samples Kick(float, float, Random& random) {
    float phase = 0;
    return Fill(0.4f, [&](float t, std::size_t) {
        // The pitch falls from 236 Hz to 46. With a changing frequency the phase must be added up
        // step by step; multiplying the current frequency by the time would bend the pitch
        // wrongly.
        phase += (46 + 190 * std::exp(-t * 32)) / rate;
        const float click = Noise(random) * std::exp(-t * 900) * 0.4f;
        return std::tanh(1.8f * Sine(phase) * std::exp(-t * 9)) + click;
    });
}

Samples Snare(float, float, Random& random) {
    Filter body;
    body.Set(2300, 0.7f);
    return Fill(0.3f, [&](float t, std::size_t) {
        body.Put(Noise(random));
        // The falling pitch is already summed up in this formula: its slope begins at 180 + 8 * 40
        // = 500 Hz and settles at 180.
        const float tone = Sine(180 * t + 8 * (1 - std::exp(-t * 40))) * std::exp(-t * 22);
        return 0.75f * (body.band + 0.5f * body.high) * std::exp(-t * 17) + 0.5f * tone;
    });
}

Samples Clap(float, float, Random& random) {
    Filter hands;
    hands.Set(1250, 1.6f);
    return Fill(0.28f, [&](float t, std::size_t) {
        hands.Put(Noise(random));
        // Three short bursts, 10 milliseconds apart, as hands never meet at quite the same time;
        // each sinks to 4% before the next. From 0.03 seconds on, a longer one fades out.
        const float burst = t < 0.03f ? std::exp(-std::fmod(t, 0.01f) * 320) : std::exp(-(t - 0.03f) * 22);
        return 1.5f * hands.band * burst;
    });
}

Samples Tom(float key, float, Random& random) {
    const float frequency = Frequency(key);
    float phase = 0;
    return Fill(0.5f, [&](float t, std::size_t) {
        // The skin is tight when it is struck: the pitch begins at 1.7 times the key's frequency
        // and drops to it.
        phase += frequency * (1 + 0.7f * std::exp(-t * 25)) / rate;
        const float stick = Noise(random) * std::exp(-t * 250) * 0.3f;
        return std::tanh(1.6f * Sine(phase) * std::exp(-t * 9)) + stick;
    });
}

// A hat, or a cymbal that rings longer.
Samples Metal(float decay, float frequency, Random& random) {
    Filter metal;
    metal.Set(frequency, 0.8f);
    // Here the decay is a speed and not a time, so five times its inverse leaves less than 1%: a
    // hat with 55 lasts 0.09 seconds, a crash with 2.4 about 2.1.
    return Fill(5 / decay, [&](float t, std::size_t) {
        metal.Put(Noise(random));
        return 0.5f * metal.high * std::exp(-t * decay);
    });
}

Samples Shaker(float, float, Random& random) {
    Filter grains;
    grains.Set(6400, 1.3f);
    return Fill(0.11f, [&](float t, std::size_t) {
        grains.Put(Noise(random));
        return grains.band * std::min(t * 45, 1.0f) * std::exp(-t * 38);
    });
}

// A block of wood.
Samples Block(float key, float, Random& random) {
    const float frequency = Frequency(key);
    return Fill(0.14f, [&](float t, std::size_t) {
        const float knock = Noise(random) * std::exp(-t * 1400) * 0.3f;
        // The upper tone is no whole multiple of the lower one, which makes it sound like a knock
        // rather than a note.
        return (0.8f * Sine(frequency * t) + 0.3f * Sine(2.42f * frequency * t)) * std::exp(-t * 48) + knock;
    });
}

Samples Bass(float key, float length, Random&) {
    const float frequency = Frequency(key);
    Saw saw;
    Filter filter;
    return Fill(length + 0.08f, [&](float t, std::size_t i) {
        // Set needs a tangent, and these sweeps are slow enough to follow every 16 samples. Sample
        // 0 is among them, so the filter is tuned before its first Put.
        if (i % 16 == 0) filter.Set(260 + 2200 * std::exp(-t * 9), 1.1f);
        filter.Put(0.7f * saw.Next(frequency));
        return std::tanh(1.4f * (filter.low + 0.6f * Sine(frequency * t))) *
               Envelope(t, length, 0.004f, 0.5f, 0.6f, 0.02f);
    });
}

Samples Pluck(float key, float length, Random& random) {
    const float frequency = Frequency(key);
    Saw low = AnySaw(random), high = AnySaw(random);
    Filter filter;
    return Fill(length + 0.5f, [&](float t, std::size_t i) {
        if (i % 16 == 0) filter.Set(900 + 6500 * std::exp(-t * 11), 0.9f);
        // Two saws slightly apart drift in and out of step: at 440 Hz they differ by 2.6 Hz, which
        // is heard as a slow shimmer.
        filter.Put(0.35f * (low.Next(frequency * 0.997f) + high.Next(frequency * 1.003f)));
        return filter.low * Envelope(t, length, 0.003f, 0.22f, 0.25f, 0.1f);
    });
}

// Strings under a keyboard, struck from below and damped at once.
Samples Clavinet(float key, float length, Random&) {
    const float frequency = Frequency(key);
    Saw up, down(0.2f);
    Filter filter;
    return Fill(length + 0.1f, [&](float t, std::size_t i) {
        if (i % 16 == 0) filter.Set(frequency * (3 + 9 * std::exp(-t * 14)), 2);
        // Two equal saws, a fifth of a wave apart, leave a pulse when subtracted: 1.6 for a fifth
        // of each wave and -0.4 for the rest. Both must get the same frequency, or its width would
        // wander.
        filter.Put(0.3f * (up.Next(frequency) - down.Next(frequency)));
        return (filter.low + 0.5f * filter.band) * Envelope(t, length, 0.002f, 0.25f, 0.1f, 0.012f);
    });
}

// A loud electric guitar: the key, its fifth and its octave through the same amplifier.
Samples PowerChord(float key, float length, Random& random) {
    std::array<Saw, 3> strings = {AnySaw(random), AnySaw(random), AnySaw(random)};
    Filter hum, speaker;
    hum.Set(110, 0.7f);
    speaker.Set(3200, 0.9f);
    return Fill(length + 0.2f, [&](float t, std::size_t) {
        const float played = strings[0].Next(Frequency(key)) + 0.8f * strings[1].Next(Frequency(key + 7.03f)) +
                             0.5f * strings[2].Next(Frequency(key + 12));
        // The strings are added before they are distorted, because the growl comes from tones that
        // they make together. The filters follow, to take away the rumble and the fizz that this
        // creates. The drive halves as the note goes on.
        hum.Put(std::tanh(2.5f * played * (0.5f + 0.5f * std::exp(-t * 3))));
        speaker.Put(hum.high);
        return 0.5f * speaker.low * Envelope(t, length, 0.004f, 0.6f, 0.7f, 0.025f);
    });
}

// A string that is plucked and damped by the hand, through a pedal that opens and closes: "wah".
Samples Guitar(float key, float length, Random& random) {
    constexpr float dullness = 0.35f;
    // The string is a loop of samples, one wave long. The damping below delays each round by
    // dullness / (1 - dullness), about 0.54 samples; without subtracting it, the note would be
    // flat, and high ones most of all.
    const float period = rate / Frequency(key) - dullness / (1 - dullness);
    const auto whole = static_cast<std::size_t>(period);
    const float rest = period - static_cast<float>(whole);
    // Has to be longer than what is asked for below, 0.12 seconds against 0.1, as the pedal reads
    // it by the same index.
    Samples string(static_cast<std::size_t>((length + 0.12f) * rate) + whole + 2);
    // The pluck is noise that fills the first round. Two samples more than the wave's whole part
    // are needed, since the loop looks back one further than that.
    for (std::size_t i = 0; i < whole + 2; ++i) string[i] = 0.9f * Noise(random);
    for (std::size_t i = whole + 2; i < string.size(); ++i) {
        // A wave is rarely a whole number of samples long, so the value is taken from between two
        // of them.
        const float back = std::lerp(string[i - whole], string[i - whole - 1], rest);
        // Mixing in the neighbour dulls the high tones a little in every round, and the factor
        // below 1 lets the whole string die away.
        string[i] = 0.996f * std::lerp(back, string[i - 1], dullness);
    }
    Filter pedal;
    return Fill(length + 0.1f, [&](float t, std::size_t i) {
        if (i % 16 == 0) pedal.Set(700 + 1700 * std::exp(-t * 9), 1.6f);
        pedal.Put(string[i]);
        return (1.3f * pedal.band + 0.5f * pedal.low) * Envelope(t, length, 0.002f, 0.3f, 0.4f, 0.02f);
    });
}

// Trumpets and a trombone: the tone is dark when it begins, and opens at once.
Samples Brass(float key, float length, Random& random) {
    std::array<Saw, 2> players = {AnySaw(random), AnySaw(random)};
    Filter filter;
    return Fill(length + 0.25f, [&](float t, std::size_t i) {
        const float frequency = Frequency(key - 0.5f * std::exp(-t * 40) + 0.08f * Sine(5 * t));
        // Opens from the note's own frequency to about 6.5 times that within 1/30 of a second,
        // then slowly closes again.
        if (i % 16 == 0) filter.Set(frequency * (1 + 6 * std::min(t * 30, 1.0f) * std::exp(-t * 2.5f)), 0.9f);
        filter.Put(0.4f * (players[0].Next(frequency) + players[1].Next(frequency * 1.004f)));
        return filter.low * Envelope(t, length, 0.012f, 0.15f, 0.65f, 0.04f);
    });
}

// Pipes behind a horn that turns, which makes them swell and bend.
Samples Organ(float key, float length, Random&) {
    const float frequency = Frequency(key);
    float turns = 0;
    return Fill(length + 0.2f, [&](float t, std::size_t) {
        const float horn = Sine(6.6f * t);
        // All pipes are multiples of this one phase, so they bend together. The same horn lowers
        // the volume while it raises the pitch.
        turns += frequency * (1 + 0.004f * horn) / rate;
        const float click = Sine(6 * turns) * std::exp(-t * 60);
        const float pipes = Sine(turns) + 0.6f * Sine(2 * turns) + 0.4f * Sine(3 * turns) + 0.25f * Sine(4 * turns);
        return 0.3f * (pipes + click) * (1 - 0.25f * horn) * Envelope(t, length, 0.004f, 1, 0.9f, 0.03f);
    });
}

// Somebody whistles to himself.
Samples Whistle(float key, float length, Random& random) {
    float turns = 0;
    Filter breath;
    // Stays on the key while the whistle slides and trembles around it; the high resonance leaves
    // only noise near the note.
    breath.Set(Frequency(key), 6);
    return Fill(length + 0.4f, [&](float t, std::size_t) {
        // A short note stays straight: the trembling begins after 0.2 seconds and takes another
        // third of a second to reach its full depth.
        const float vibrato = 0.25f * Sine(5 * t) * std::clamp((t - 0.2f) * 3, 0.0f, 1.0f);
        turns += Frequency(key - 1.5f * std::exp(-t * 22) + vibrato) / rate;
        breath.Put(Noise(random));
        return (0.6f * Sine(turns) + 0.25f * breath.band) * Envelope(t, length, 0.04f, 0.5f, 0.8f, 0.06f);
    });
}

// An electric piano: a soft tone, and a small bar of metal that rings when it is struck.
Samples Keys(float key, float length, Random&) {
    const float frequency = Frequency(key);
    // Up to key 50 this is 1, at 70 it is 0.5, and from 82 on 0.2.
    const float bright = std::clamp((90 - key) / 40, 0.2f, 1.0f);  // high keys have less above them
    return Fill(length + 0.6f, [&](float t, std::size_t) {
        const float bar = 0.7f * bright * std::exp(-t * 13) * Sine(14 * frequency * t);
        const float warmth = (0.5f + 1.3f * std::exp(-t * 3.5f)) * bright * Sine(frequency * t);
        // The overtones come from pushing one sine's phase by another: the harder the push, the
        // brighter the tone. The pushes are in radians, hence std::sin and not Sine.
        const float tone = std::sin(2 * pi * frequency * t + warmth) + 0.3f * std::sin(2 * pi * frequency * t + bar);
        return 0.5f * tone * Envelope(t, length, 0.003f, 0.9f, 0.25f, 0.12f);
    });
}

// Sings without words: it slides into its note and trembles when it holds it.
Samples Lead(float key, float length, Random& random) {
    Saw saw = AnySaw(random), octave = AnySaw(random);
    Filter filter;
    float turns = 0;
    return Fill(length + 0.3f, [&](float t, std::size_t i) {
        const float vibrato = 0.16f * Sine(5.2f * t) * std::clamp((t - 0.2f) * 4, 0.0f, 1.0f);
        const float frequency = Frequency(key - 0.7f * std::exp(-t * 45) + vibrato);
        // The sine below the saws follows the same slide and vibrato, or it would beat against
        // them.
        turns += frequency / rate;
        if (i % 16 == 0) filter.Set(frequency * (4 + 5 * std::exp(-t * 7)), 0.8f);
        filter.Put(0.3f * saw.Next(frequency) + 0.12f * octave.Next(2.003f * frequency));
        return (filter.low + 0.28f * Sine(turns)) * Envelope(t, length, 0.015f, 0.4f, 0.7f, 0.07f);
    });
}

// Three that are a little out of tune: a carpet when they begin slowly, an orchestra when they begin at once.
Samples Strings(float key, float length, float attack, float brightness, Random& random) {
    const float frequency = Frequency(key);
    std::array<Saw, 3> saws = {AnySaw(random), AnySaw(random), AnySaw(random)};
    Filter filter;
    return Fill(length + 0.9f, [&](float t, std::size_t i) {
        if (i % 16 == 0) filter.Set(brightness * (1700 + 500 * std::sin(t * 1.3f)), 0.7f);
        filter.Put(0.22f *
                   (saws[0].Next(frequency) + saws[1].Next(frequency * 1.006f) + saws[2].Next(frequency * 0.994f)));
        // The attack is also the time of the fade, so a pad leaves as gently as it came. The 0.9
        // seconds after the note are there for its 0.25.
        return filter.low * Envelope(t, length, attack, 1, 0.9f, attack);
    });
}

Samples Bell(float key, float length, Random&) {
    const float frequency = Frequency(key);
    return Fill(length + 1.2f, [&](float t, std::size_t) {
        const float ring = 1.6f * std::exp(-t * 7) * Sine(frequency * 3.5f * t);
        // Nothing damps a bell: the length only gives it more time to ring, and it fades from the
        // start. The rise of about a millisecond avoids a click.
        return 0.5f * std::sin(2 * pi * frequency * t + ring) * std::exp(-t * 4.5f) * std::min(t * 900, 1.0f);
    });
}

// The bell of a boxing ring: partials that don't fit together, two of each so close that they beat. A hand ends it.
Samples Gong(float key, float length, Random& random) {
    constexpr std::array<std::array<float, 3>, 6> partials = {
        {{0.5f, 0.35f, 1.6f}, {1, 1, 2.2f}, {2.03f, 0.7f, 3}, {2.74f, 0.6f, 4}, {4.12f, 0.45f, 6}, {5.43f, 0.4f, 9}}};
    const float frequency = Frequency(key);
    return Fill(length + 0.8f, [&](float t, std::size_t) {
        float sum = Noise(random) * std::exp(-t * 500);
        for (const auto& [ratio, volume, decay] : partials) {
            const float turns = ratio * frequency * t;
            // The second of each pair is 0.4% higher: at 440 Hz they beat 1.8 times a second.
            // Higher partials beat faster and die sooner.
            sum += volume * std::exp(-t * decay) * (Sine(turns) + 0.7f * Sine(turns * 1.004f + 0.3f));
        }
        // With a level of 1 the envelope changes nothing until the note ends; then the hand comes.
        return 0.25f * sum * Envelope(t, length, 0.001f, 1, 1, 0.15f);
    });
}

// An old computer: half of each wave up, half down.
Samples Chip(float key, float length, Random&) {
    const float frequency = Frequency(key);
    Saw up, down(0.5f);
    return Fill(length + 0.03f, [&](float t, std::size_t) {
        // Half a wave apart, the difference is always -1 or 1 except at the edges, which stay as
        // smooth as those of the saws.
        return 0.3f * (up.Next(frequency) - down.Next(frequency)) * Envelope(t, length, 0.002f, 0.1f, 0.6f, 0.008f);
    });
}

// Wind that grows until something new begins.
Samples Riser(float key, float length, Random& random) {
    Filter wind;
    return Fill(length + 0.05f, [&](float t, std::size_t i) {
        // Divides by the length, which must be more than zero. The wind climbs 36 keys, three
        // octaves, and its volume grows with the square of this share, so most of the swell comes
        // late.
        const float share = std::min(t / length, 1.0f);
        if (i % 16 == 0) wind.Set(Frequency(key + 36 * share), 2.5f);
        wind.Put(Noise(random));
        return wind.band * share * share * (t < length ? 1 : std::exp(-(t - length) * 90));
    });
}

// A drop of sound that falls by an octave and a half.
Samples Drop(float key, float length, Random&) {
    float turns = 0;
    return Fill(length + 0.1f, [&](float t, std::size_t) {
        // Stays at the lowest pitch while it fades after the note.
        turns += Frequency(key - 18 * std::min(t / length, 1.0f)) / rate;
        return std::tanh(1.5f * Sine(turns)) * Envelope(t, length, 0.004f, 0.3f, 0.5f, 0.03f);
    });
}

// The order of the fields matters, as one singer is given by position and not by name.
struct Singer {
    // A factor for the frequencies of the vowels: 1.12 moves a tone of 800 Hz to 896.
    float size;             // of the head: the smaller it is, the higher are the tones of its vowels
    float scoop = 1.2f;     // half steps below a note, from where the voice slides into it
    float vibrato = 0.22f;  // half steps
    float breath = 0.04f;
    float growl = 0;        // how rough the voice is, most of all when a note begins
    float attack = 0.012f;  // seconds
};

// Sings a vowel that belongs to its key, so that a melody speaks and a phrase that returns says the same again.
Samples Voice(float key, float length, const Singer& singer, Random& random) {
    // The three frequencies at which a throat resounds for each vowel.
    constexpr float vowels[4][3] = {
        {800, 1250, 2800}, {450, 850, 2600}, {530, 1850, 2550}, {330, 2250, 3000}};  // a o e i
    constexpr float loudness[3] = {1, 0.65f, 0.28f};
    // Key 60 sings "a" and 62 "e"; a fraction is cut off first. A negative key would point outside
    // the table.
    const float* vowel = vowels[static_cast<int>(key) % 4];
    Saw cords;
    std::array<Filter, 3> throat;
    float turns = 0;
    // Short notes give up less: one of 0.1 seconds closes 0.03 before its end, and from 0.2 on it
    // is 0.06.
    const float closing = std::min(0.06f, 0.3f * length);  // before the next syllable, so that each is heard to begin
    Samples tones = Fill(length + 0.12f, [&](float t, std::size_t i) {
        const float scoop = -singer.scoop * std::exp(-t * 38);
        const float vibrato = singer.vibrato * Sine(5.6f * t) * std::clamp((t - 0.18f) * 4, 0.0f, 1.0f);
        const float opening = 1 - 0.25f * std::exp(-t * 30);  // the mouth opens
        if (i % 16 == 0) {
            for (int f = 0; f < 3; ++f) throat[f].Set(vowel[f] * singer.size * opening, 5.5f);
        }
        const float frequency = Frequency(key + scoop + vibrato);
        turns += frequency / rate;
        const float rough = singer.growl * (0.4f + 0.6f * std::exp(-t * 7));  // every other wave is weaker
        // Half the turns means one swing for every two waves, so that strong and weak ones
        // alternate. With a growl of 0.6 this begins at 0.6 and settles at 0.24.
        const float tone = (1 + rough * Sine(turns / 2)) * cords.Next(frequency);
        const float breath = singer.breath * Noise(random);
        // A little of the bare tone goes past the throat and fills the gaps between its three
        // bands.
        float sung = 0.18f * tone;
        for (int f = 0; f < 3; ++f) {
            throat[f].Put(tone + breath);
            sung += loudness[f] * throat[f].band;
        }
        return std::tanh(0.9f * sung) * Envelope(t, length - closing, singer.attack, 0.3f, 0.8f, 0.015f);
    });
    // A throat resounds with some tones far more than with others; singers learn to hide it. The lowest part is left to
    // the bass.
    Filter microphone;
    microphone.Set(180, 0.7f);
    float power = 0;
    for (float& sample : tones) {
        microphone.Put(sample);
        sample = microphone.high;
        power += sample * sample;
    }
    // Brings the average loudness over the note's length to about 0.2, whatever the vowel and key
    // did to it. The power of the whole note must be known first, hence the two loops; a length of
    // zero can't be evened.
    const float evened = 0.2f / std::sqrt(power / (length * rate));
    for (float& sample : tones) sample *= evened;
    return tones;
}

// One of a crowd calls "hey", "wow" or "yeah": up, down, and out of breath.
Samples Shout(float key, float length, Random& random) {
    constexpr float mouths[3][4] = {{500, 1750, 350, 2100}, {400, 800, 700, 1100}, {650, 1650, 850, 1250}};  // from, to
    const float* mouth = mouths[random() % 3];
    const float size = 1 + 0.12f * Noise(random);
    // Two to eight half steps.
    const float rise = 5 + 3 * Noise(random);
    Saw cords = AnySaw(random);
    std::array<Filter, 2> throat;
    return Fill(length + 0.2f, [&](float t, std::size_t i) {
        const float share = std::min(t / length, 1.0f);
        if (i % 16 == 0) {
            for (int f = 0; f < 2; ++f) throat[f].Set(size * std::lerp(mouth[f], mouth[f + 2], share), 4);
        }
        // The power below 1 puts the highest point early, at about 37% of the call. The last term
        // pulls the end three half steps below the key.
        const float pitch = key + rise * std::sin(pi * std::pow(share, 0.7f)) - 3 * share;
        // The breath grows from 0.25 to 0.65 as the air runs out.
        const float source = cords.Next(Frequency(pitch)) + (0.25f + 0.4f * share) * Noise(random);
        for (Filter& f : throat) f.Put(source);
        return std::tanh(throat[0].band + 0.8f * throat[1].band) * Envelope(t, length, 0.07f, 0.8f, 0.7f, 0.07f);
    });
}

// A hundred people, who start together and end when they like.
Samples Crowd(float key, float length, Random& random) {
    // Gives the last calls a second to fade; what would still run over is cut off by add.
    Samples all(static_cast<std::size_t>((length + 1) * rate));
    const auto add = [&](const Samples& one, float start, float volume) {
        const auto first = static_cast<std::size_t>(start * rate);
        for (std::size_t i = 0; i < one.size() && first + i < all.size(); ++i) all[first + i] += volume * one[i];
    };
    const auto any = [&](float from, float to) { return std::uniform_real_distribution(from, to)(random); };
    for (int person = 0; person < 100; ++person) {
        // Used as a volume, so the larger it is, the nearer the person seems.
        const float distance = any(0.15f, 1);
        // The end is drawn again before every call, so people drop out one by one instead of all
        // at once.
        for (float t = any(0, 0.3f); t < length * any(0.4f, 0.9f);) {
            const float call = any(0.4f, 1.3f);
            add(Shout(key + any(-9, 12), call, random), t, 0.05f * distance * (1 - 0.7f * t / length));
            t += call + any(0.1f, 0.9f);
        }
        const float pace = any(0.16f, 0.27f);
        // Each person keeps a pace, but no step is quite even, or the clapping would turn into a
        // machine.
        for (float t = any(0.1f, 0.8f); t < length * any(0.8f, 1.1f); t += pace * any(0.92f, 1.08f)) {
            // Made anew each time, so that no two claps have the same noise. The key and the
            // length don't matter to it.
            add(Clap(key, 0, random), t, 0.06f * distance * (1 - 0.6f * t / length));
        }
    }
    return all;
}

using Player = Samples (*)(float key, float length, Random&);

// The table is built once, at the first call. Its values are plain function pointers, so
// instruments that need more than a key and a length are wrapped in lambdas, which must not
// capture anything.
Player FindPlayer(const std::string& instrument) {
    static const std::map<std::string_view, Player> players = {
        {"kick", Kick},
        {"snare", Snare},
        {"clap", Clap},
        {"tom", Tom},
        {"hat", [](float, float, Random& r) { return Metal(55, 8200, r); }},
        {"openhat", [](float, float, Random& r) { return Metal(9, 8200, r); }},
        {"crash", [](float, float, Random& r) { return Metal(2.4f, 4200, r); }},
        {"shaker", Shaker},
        {"block", Block},
        {"bass", Bass},
        {"pluck", Pluck},
        {"keys", Keys},
        {"clavinet", Clavinet},
        {"guitar", Guitar},
        {"powerchord", PowerChord},
        {"brass", Brass},
        {"organ", Organ},
        {"whistle", Whistle},
        {"lead", Lead},
        {"pad", [](float key, float length, Random& r) { return Strings(key, length, 0.25f, 1, r); }},
        {"strings", [](float key, float length, Random& r) { return Strings(key, length, 0.04f, 2, r); }},
        {"bell", Bell},
        {"gong", Gong},
        {"riser", Riser},
        {"chip", Chip},
        {"drop", Drop},
        {"crowd", Crowd},
        {"man",
         [](float key, float length, Random& r) {
             return Voice(key, length, {.size = 0.82f, .scoop = 0.5f, .vibrato = 0.1f, .attack = 0.003f}, r);
         }},
        {"girl", [](float key, float length, Random& r) { return Voice(key, length, {.size = 1.12f}, r); }},
        {"boy", [](float key, float length, Random& r) { return Voice(key, length, {.size = 0.94f}, r); }},
        {"granny",
         [](float key, float length, Random& r) { return Voice(key, length, {1.03f, 2.2f, 0.4f, 0.09f, 0.6f}, r); }},
    };
    const auto player = players.find(instrument);
    if (player != players.end()) return player->second;
    std::string names;
    // The map is sorted, so the message lists the names alphabetically.
    for (const auto& [name, play] : players) names += " " + std::string(name);
    throw std::runtime_error("no instrument: " + instrument + ". There are:" + names);
}

}  // namespace

// Throws for an unknown name without computing any sound.
void CheckInstrument(const std::string& name) { FindPlayer(name); }

// The result is often longer than asked, as it includes the fade; whoever puts notes one after the
// other must let them overlap. Throws for an unknown name.
Samples Play(const std::string& instrument, float key, float length, Random& random) {
    return FindPlayer(instrument)(key, length, random);
}

}  // namespace compose
