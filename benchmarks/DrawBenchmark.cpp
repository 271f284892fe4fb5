#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <array>

#include "benchmarks/Allocations.h"
#include "benchmarks/BusyTime.h"
#include "engine/Engine.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Framebuffer.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"

using namespace engine;

namespace {

constexpr int objectCount = 2000, spriteCount = 1000;
constexpr float spriteSize = 0.32f;

Vector2 PlaceOf(int sprite, float time) {
    const auto number = static_cast<float>(sprite);
    return {std::sin(time + number) * 3, std::cos(time * 2 + number) * 6};
}

class Drifter : public Component {
public:
    int number = 0;

protected:
    void OnFrame() override { object().position = Vector3(PlaceOf(number, Time::Now()), 0); }
};
DESCRIBE(Drifter, BASE(Component) FIELDS(number))

Pixels WhitePicture() { return {32, 32, std::vector<std::uint8_t>(32 * 32 * 4, 255)}; }

void FillScene() {
    Object::Create("Camera").Add<Camera>();
    const auto sprite = Sprite::Create(std::make_shared<Texture>(WhitePicture()));
    for (int i = 0; i < objectCount; ++i) {
        Object& object = Object::Create("object");
        if (i >= spriteCount) continue;
        object.Add<SpriteRenderer>().sprite = sprite;
        object.Add<Drifter>().number = i;
    }
}

// The same quads, as a program would draw them that has nothing else to do.
class BareQuads {
public:
    BareQuads() {
        program_ = glCreateProgram();
        Attach(GL_VERTEX_SHADER, R"(#version 300 es
            layout(location = 0) in vec4 corner;
            out vec2 uv;
            void main() { gl_Position = vec4(corner.xy / vec2(3.6, 6.4), 0.0, 1.0); uv = corner.zw; })");
        Attach(GL_FRAGMENT_SHADER, R"(#version 300 es
            precision highp float;
            uniform sampler2D picture;
            in vec2 uv;
            out vec4 color;
            void main() { color = texture(picture, uv); })");
        glLinkProgram(program_);
        glGenVertexArrays(1, &array_);
        glGenBuffers(2, buffers_.data());
        glGenTextures(1, &texture_);
        glBindTexture(GL_TEXTURE_2D, texture_);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 32, 32, 0, GL_RGBA, GL_UNSIGNED_BYTE, WhitePicture().rgba.data());
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    }

    void Draw(float time) {
        corners_.clear();
        indices_.clear();
        for (int i = 0; i < spriteCount; ++i) {
            const auto first = static_cast<std::uint16_t>(corners_.size());
            const Vector2 place = PlaceOf(i, time);
            for (const Vector2& share : {Vector2(0, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0, 1)}) {
                corners_.emplace_back(place + (share - 0.5f) * spriteSize, share);
            }
            for (const int corner : {0, 1, 2, 0, 2, 3}) indices_.push_back(static_cast<std::uint16_t>(first + corner));
        }
        framebuffer_.Begin(Screen::Width(), Screen::Height(), false);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
        glUseProgram(program_);
        glBindTexture(GL_TEXTURE_2D, texture_);
        glBindVertexArray(array_);
        glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners_.size() * sizeof(Vector4)), corners_.data(),
                     GL_STREAM_DRAW);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices_.size() * 2), indices_.data(),
                     GL_STREAM_DRAW);
        glEnableVertexAttribArray(0);
        glVertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, sizeof(Vector4), nullptr);
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indices_.size()), GL_UNSIGNED_SHORT, nullptr);
        framebuffer_.Finish();
    }

private:
    void Attach(GLenum kind, const char* source) {
        const GLuint shader = glCreateShader(kind);
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        glAttachShader(program_, shader);
    }

    Framebuffer framebuffer_;
    GLuint program_ = 0, array_ = 0, texture_ = 0;
    std::array<GLuint, 2> buffers_{};
    std::vector<Vector4> corners_;
    std::vector<std::uint16_t> indices_;
};

// 1,000 moving sprites among 2,000 live objects, and as bare quads in turn with them. Only the own work of the main
// thread counts, and nothing is rasterised: without a graphics card that would take nearly all of the time.
void DrawSprites(benchmark::State& state) {
    Engine engine({.headless = true});
    FillScene();
    engine.Step();
    Picture::Draw();
    BareQuads quads;
    glEnable(GL_RASTERIZER_DISCARD);
    double whole = 0, bare = 0;
    for (auto _ : state) {
        const double start = BusyTime();
        engine.Step();
        Picture::Draw();
        const double middle = BusyTime();
        quads.Draw(Time::Now());
        const double end = BusyTime();
        state.SetIterationTime(middle - start);
        whole += middle - start;
        bare += end - middle;
        glFinish();
    }
    state.counters["times bare quads"] = whole / bare;
}
BENCHMARK(DrawSprites)->Unit(benchmark::kMicrosecond)->UseManualTime();

// Sprites, and an effect that plays again and again: once warm, none of it asks for memory.
void AllocateNothing(benchmark::State& state) {
    Engine engine({.headless = true});
    FillScene();
    auto& splash = Object::Create("Splash").Add<Particles>();
    splash.burst = 200;
    const auto frame = [&] {
        if (Time::Frame() % 30 == 0) splash.Play();
        engine.Step();
        Picture::Draw();
    };
    for (int i = 0; i < 120; ++i) frame();
    RunSteadyFrames(state, frame);
}
BENCHMARK(AllocateNothing)->Unit(benchmark::kMicrosecond)->Iterations(200);

}  // namespace
