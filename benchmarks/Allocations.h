#pragma once

#include <benchmark/benchmark.h>

#include <cstddef>

// How often the program has asked for memory so far.
std::size_t AllocationCount();

// Measures a frame that is warm already, and so must not ask for memory.
template <class Frame>
void RunSteadyFrames(benchmark::State& state, Frame frame) {
    const std::size_t before = AllocationCount();
    for (auto _ : state) frame();
    const std::size_t allocations = AllocationCount() - before;
    state.counters["allocations"] = static_cast<double>(allocations);
    if (allocations > 0) state.SkipWithError("a steady frame allocates");
}
