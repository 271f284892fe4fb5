#include <benchmark/benchmark.h>

#include <filesystem>

#include "benchmarks/Allocations.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/storage/Resources.h"
#include "engine/tween/Moves.h"

using namespace engine;

namespace {

void Run(benchmark::State& state, Engine& engine) {
    for (int i = 0; i < 10; ++i) engine.Step(0.02f);  // longer ones, so that buffers for sound are large enough
    RunSteadyFrames(state, [&] { engine.Step(); });
}

void StepThousandTweens(benchmark::State& state) {
    Engine engine({.headless = true});
    for (int i = 0; i < 250; ++i) {
        Object& object = Object::Create("object");
        MoveTo(object, {100, 100, 0}, 1e6f);
        MoveYInWorld(object, 100, 1e6f);
        Shake(object, &Object::rotation, {0, 0, 10}, 1e6f);
        Sequence().Append(ScaleTo(object, 2, 0.2f)).Append(ScaleTo(object, 1, 0.2f)).Repeat();
    }
    Run(state, engine);
}
BENCHMARK(StepThousandTweens)->Unit(benchmark::kMicrosecond);

void StepFiftySingers(benchmark::State& state) {
    const auto folder = std::filesystem::path(__FILE__).parent_path().parent_path() / "tests/engine/animation";
    Engine engine({.headless = true, .assetsFolder = folder.string()});
    for (int i = 0; i < 50; ++i) {
        Object& singer = Object::Create("singer");
        singer.Add<SpriteRenderer>();
        singer.Add<Animator>().controller = Resources::Load<AnimatorController>("lumi/moves");
        singer.Get<Animator>()->Play("Sing" + std::to_string(i % 4));
    }
    Run(state, engine);
}
BENCHMARK(StepFiftySingers)->Unit(benchmark::kMicrosecond);

}  // namespace
