#include <benchmark/benchmark.h>

#include <chrono>

#include "battle/charts/LevelData.h"
#include "engine/Engine.h"
#include "engine/storage/Json.h"

using namespace game;

namespace {

constexpr int noteCount = 10000;

Json SectionChart() {
    Json chart;
    Json& song = chart["song"];
    song["bpm"] = 150;
    song["speed"] = 1.5;
    for (int i = 0; i < noteCount; ++i) {
        if (i % 16 == 0) song["notes"].Add({})["mustHitSection"] = i % 32 == 0;
        Json& note = song["notes"][song["notes"].Size() - 1]["sectionNotes"].Add({});
        note.Add(i * 100.5);
        note.Add(i % 8);
        note.Add(i % 5 == 0 ? 250 : 0);
    }
    return chart;
}

Json TrackChart() {
    Json chart;
    chart["bpm"] = 150;
    chart["num_note"] = noteCount;
    Json& rows = chart["track_1"].Add({})["notes"];
    for (int i = 0; i < noteCount; ++i) {
        Json& note = rows.Add({}).Add({});
        note["note_id"] = i % 4;
        note["start_time"] = i * 0.1005;
        note["length"] = i % 5 == 0 ? 0.25 : 0;
        note["mustHitSection"] = i % 2 == 0;
    }
    return chart;
}

template <class Work>
double SecondsOf(Work work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void Play(const Shared<TextAsset>& text) {
    LevelData chart;
    chart.Init(text);
    std::size_t handedOut = 0;
    for (float time = 0; handedOut < noteCount; time += 1.0f / 60) handedOut += chart.GetNextNote(time).size();
}

// Reads a chart and hands out its notes frame by frame, in turn with merely parsing its text: at most 3 times as long.
void PlayChart(benchmark::State& state, Json (*make)()) {
    const Engine engine({.headless = true});
    const auto text = std::make_shared<TextAsset>();
    text->text = make().Write();
    double parsing = 0, playing = 0;
    for (auto _ : state) {
        parsing += SecondsOf([&] { benchmark::DoNotOptimize(Json::Parse(text->text)); });
        playing += SecondsOf([&] { Play(text); });
    }
    state.counters["times parsing"] = playing / parsing;
    if (playing > 3 * parsing) state.SkipWithError("a chart takes more than 3 times as long as its text");
}
BENCHMARK_CAPTURE(PlayChart, sections, SectionChart)->Unit(benchmark::kMillisecond)->Iterations(50);
BENCHMARK_CAPTURE(PlayChart, track, TrackChart)->Unit(benchmark::kMillisecond)->Iterations(50);

}  // namespace
