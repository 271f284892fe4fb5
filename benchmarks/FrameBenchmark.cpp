#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/objects/Object.h"

using namespace engine;

static void StepOverEmptyObjects(benchmark::State& state) {
    Engine engine({.headless = true});
    for (int i = 0; i < 2000; ++i) Object::Create("object");
    for (auto _ : state) engine.Step();
}
BENCHMARK(StepOverEmptyObjects)->Unit(benchmark::kMicrosecond);
