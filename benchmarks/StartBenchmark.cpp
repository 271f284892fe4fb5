#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "engine/scenes/Scenes.h"
#include "engine/window/Window.h"

using namespace engine;

namespace {

// From the start of the program to the first picture, on the screen of a phone: within a second. Nothing is rasterised.
void ShowFirstPicture(benchmark::State& state) {
    for (auto _ : state) {
        Engine engine({.width = 1080, .height = 2400, .headless = true});
        Scenes::Load("Loading");
        engine.Step();
        Window::MakeCurrent();
        glEnable(GL_RASTERIZER_DISCARD);
        Picture::Draw();
    }
}
BENCHMARK(ShowFirstPicture)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
