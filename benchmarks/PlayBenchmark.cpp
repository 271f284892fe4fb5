#include <benchmark/benchmark.h>

#include <chrono>

#include "benchmarks/Allocations.h"
#include "benchmarks/PerfectPlayer.h"
#include "core/GameConstants.h"
#include "engine/Engine.h"

using namespace game;

namespace {

constexpr float frame = 1.0f / 60;

// 16 notes a second, half of them of the opponent, and every fifth one held.
Shared<TextAsset> DenseChart() {
    std::string notes;
    for (int i = 0; i < 1100; ++i) {
        notes +=
            Format(R"({0}[{"note_id": {1}, "start_time": {2}, "length": {3}, "mustHitSection": {4}}])", i ? ", " : "",
                   i / 2 % 4, 0.0625f * static_cast<float>(i), i % 5 == 0 ? 0.5f : 0.0f, i % 2 == 0 ? "true" : "false");
    }
    const auto chart = std::make_shared<TextAsset>();
    chart->text = Format(R"({"bpm": 120, "num_note": 1100, "track_1": [{"notes": [{0}]}]})", notes);
    return chart;
}

// The busiest seconds that a song can have, with everything that moves, sounds and is counted, but without drawing.
void PlayDenseSong(benchmark::State& state) {
    Engine engine({.headless = true});
    GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 0;  // nobody is there who would skip them
    Scenes::Load("Game");
    do {
        engine.Step(frame);
    } while (!GameController::THIS->isPlaying());
    GameController& play = *GameController::THIS;
    play.musicController->levelData->Init(DenseChart());
    const auto step = [&] {
        HitDueNotes(play);
        engine.Step(frame);
    };
    while (play.musicController->GetCurrentTimePlay() < 20) step();

    const std::size_t allocations = AllocationCount();
    double slowest = 0;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        step();
        slowest = std::max(slowest,
                           std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    state.counters["allocations a frame"] =
        static_cast<double>(AllocationCount() - allocations) / static_cast<double>(state.iterations());
    state.counters["slowest ms"] = slowest;
    state.counters["hits"] = play.perfectCount;
}
BENCHMARK(PlayDenseSong)->Unit(benchmark::kMicrosecond)->Iterations(2400);

}  // namespace
