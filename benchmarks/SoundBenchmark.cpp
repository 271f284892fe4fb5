#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/Engine.h"
#include "engine/objects/Object.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Resources.h"
#include "media/AudioManager2.h"

using namespace game;

namespace {

constexpr int rate = Sound::sampleRate, minutes = 3;

AudioSource& Play(std::vector<std::int16_t> samples) {
    AudioSource& source = Object::Create("source").Add<AudioSource>();
    source.clip = std::make_shared<AudioClip>(std::move(samples), 2, rate);
    source.Play();
    return source;
}

// Left tells the second and right the part of it that has passed, so that the sound itself tells its place.
std::vector<std::int16_t> Ruler() {
    std::vector<std::int16_t> samples;
    for (int i = 0; i < minutes * 60 * rate; ++i) {
        samples.push_back(static_cast<std::int16_t>(i / rate * 150));
        samples.push_back(static_cast<std::int16_t>(i % rate * 30000.0 / rate));
    }
    return samples;
}

double PlaceHeard() {
    const auto heard = Sound::Heard();
    return std::round(heard[heard.size() - 2] * 32768 / 150) + heard.back() * 32768 / 30000 + 1.0 / rate;
}

// A song with a second track for the voice, at 60 frames a second, and how far its clock is ever from what is heard.
void WholeSong(benchmark::State& state) {
    double apart = 0;
    for (auto _ : state) {
        Engine engine({.headless = true});
        const AudioSource& music = Play(Ruler());
        Play(std::vector<std::int16_t>(static_cast<std::size_t>(minutes * 60 * rate * 2)));
        for (engine.Step(); music.IsPlaying(); engine.Step()) {
            apart = std::max(apart, std::abs(music.Position() - PlaceHeard()));
        }
    }
    state.counters["ms apart"] = apart * 1000;
}
BENCHMARK(WholeSong)->Unit(benchmark::kMillisecond);

double MegabytesInUse() {
    const auto memory = mallinfo2();
    return static_cast<double>(memory.uordblks + memory.hblkhd) / 1e6;
}

// What the program holds and doesn't use.
double MegabytesIdle() { return static_cast<double>(mallinfo2().fordblks) / 1e6; }

void Play(const std::string& clip) {
    AudioSource& source = Object::Create(clip).Add<AudioSource>();
    source.clip = Resources::Load<AudioClip>(clip);
    source.Play();
}

// What the sounds of a song take while it is played, after the music of the menus.
void SongMemory(benchmark::State& state, const char* song) {
    double taken = 0;
    for (auto _ : state) {
        Engine engine({.headless = true});
        AudioManager2::Instance();
        engine.Step();
        const double before = MegabytesInUse();
        AudioManager2::Instance().PlayBGMusic("menuTheme");
        engine.Step();
        AudioManager2::Instance().MakeRoomForSong();
        Play(Format("Level/{0}_Inst", song));
        Play(Format("Level/{0}_Voices", song));
        for (int frame = 0; frame < 10; ++frame) engine.Step();
        taken = MegabytesInUse() - before;
    }
    state.counters["MB"] = taken;
    state.counters["MB kept afterwards"] = MegabytesIdle();
}
BENCHMARK_CAPTURE(SongMemory, ofTheLongest, "cold-wash")->Unit(benchmark::kMillisecond);

}  // namespace
