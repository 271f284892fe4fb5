#include "engine/draw/Painter.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <cstddef>
#include <functional>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "engine/draw/Svg.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"

namespace engine {
namespace {

constexpr std::size_t mostVertices = 65535;  // what 16-bit indices reach
int context = 0;

constexpr const char* vertexShader = R"(#version 300 es
uniform mat4 view;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
out vec2 place;
centroid out vec4 tint;
void main() {
    gl_Position = view * vec4(position, 1.0);
    place = uv;
    tint = color;
}
)";

// The colours of pictures are multiplied by their opacity already. `fade` turns how far away something is into how
// much of it is still seen. Most pictures are a little larger than they are shown; the bias makes OpenGL use a sharper
// copy. For masks, `cutout` leaves out nearly transparent pixels.
constexpr const char* fragmentShader = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform float cutout;
uniform vec2 fade;
in vec2 place;
centroid in vec4 tint;
out vec4 result;
void main() {
    vec4 texel = texture(picture, place, -0.5);
    if (texel.a < cutout) discard;
    float seen = clamp(fade.x + fade.y / gl_FragCoord.w, 0.0, 1.0);
    result = texel * vec4(tint.rgb * tint.a, tint.a) * seen;
}
)";

GLuint Compile(GLenum kind, const char* source) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) return shader;
    std::array<char, 1000> reason{};
    glGetShaderInfoLog(shader, reason.size(), nullptr, reason.data());
    throw std::runtime_error(std::string("A shader does not compile: ") + reason.data());
}

// The part of a picture that is on the screen when it is stretched over a rectangle: y goes down in the picture, and up
// in the rectangle. Nothing when none of it is seen; all when it is turned away from the viewer. `reach` looks beyond
// the edges: it is how many times as large the screen is taken to be.
std::optional<Rect> SeenPart(const Rect& uv, const Matrix& toClip, const Rect& corners, Vector2 reach = Vector2(1)) {
    const Vector4 lower = toClip * Vector4(corners.x, corners.y, 0, 1);
    const Vector4 across = toClip[0] * corners.width, up = toClip[1] * corners.height;
    if (across.w != 0 || up.w != 0) return uv;
    const float area = across.x * up.y - across.y * up.x;
    if (area == 0) return {};
    Vector2 least(1), most(0);  // in shares of the rectangle
    for (const Vector2& corner : {Vector2(-1, -1), Vector2(1, -1), Vector2(1, 1), Vector2(-1, 1)}) {
        const Vector2 way = corner * reach * lower.w - Vector2(lower);
        const Vector2 share = Vector2(way.x * up.y - way.y * up.x, across.x * way.y - across.y * way.x) / area;
        least = glm::min(least, share);
        most = glm::max(most, share);
    }
    const float left = std::max(uv.x + std::max(least.x, 0.0f) * uv.width, 0.0f);
    const float right = std::min(uv.x + std::min(most.x, 1.0f) * uv.width, 1.0f);
    const float top = std::max(uv.y + (1 - std::min(most.y, 1.0f)) * uv.height, 0.0f);
    const float bottom = std::min(uv.y + (1 - std::max(least.y, 0.0f)) * uv.height, 1.0f);
    return left < right && top < bottom ? std::optional(Rect{left, top, right - left, bottom - top}) : std::nullopt;
}

void Attribute(GLuint place, int floats, std::size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, floats, GL_FLOAT, GL_FALSE, sizeof(Vertex), reinterpret_cast<const void*>(offset));
}

}  // namespace

int Painter::Context() { return context; }

Painter::Painter() {
    ++context;
    program_ = glCreateProgram();
    for (const GLuint shader : {Compile(GL_VERTEX_SHADER, vertexShader), Compile(GL_FRAGMENT_SHADER, fragmentShader)}) {
        glAttachShader(program_, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program_);
    viewPlace_ = glGetUniformLocation(program_, "view");
    cutoutPlace_ = glGetUniformLocation(program_, "cutout");
    fadePlace_ = glGetUniformLocation(program_, "fade");
    glGenVertexArrays(1, &vertexArray_);
    glGenBuffers(1, &vertexBuffer_);
    glGenBuffers(1, &indexBuffer_);
    glBindVertexArray(vertexArray_);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    Attribute(0, 3, offsetof(Vertex, position));
    Attribute(1, 2, offsetof(Vertex, uv));
    Attribute(2, 4, offsetof(Vertex, color));
}

Painter::~Painter() {
    glDeleteProgram(program_);
    glDeleteVertexArrays(1, &vertexArray_);
    glDeleteBuffers(1, &vertexBuffer_);
    glDeleteBuffers(1, &indexBuffer_);
    ++context;
}

void Painter::Begin(bool isCovered) {
    isCovered_ = isCovered;
    hasSolids_ = hasPrepared_ = false;
    sum_ = 0;
    missing_.clear();
    SetClip({});
    constexpr float secondsUnderCurtain = 0.002f;
    isWhole_ = Texture::PrepareAll(isCovered ? secondsUnderCurtain : 0) || !isCovered;
}

void Painter::WaitForMissing() const {
    for (const Texture* each : missing_) each->svg_->Wait();
}

void Painter::Clear(Color color) {
    Flush();
    AddToSum(&color, sizeof(color));
    glClearColor(color.r, color.g, color.b, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Painter::ClearDepthAndMasks() {
    Flush();
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Painter::SetView(const Matrix& worldToClip, Vector2 fade) {
    Flush();
    AddToSum(&worldToClip, sizeof(worldToClip));
    view_ = worldToClip;
    const bool isDeep = worldToClip[0][3] != 0 || worldToClip[1][3] != 0 || worldToClip[2][3] != 0;
    pixelsOfClip_ = isDeep ? Vector2(0) : Vector2(Screen::Width(), Screen::Height()) / 2.0f;
    glUseProgram(program_);
    glUniformMatrix4fv(viewPlace_, 1, GL_FALSE, &worldToClip[0][0]);
    const float length = fade.y - fade.x;
    glUniform2f(fadePlace_, length > 0 ? fade.y / length : 1, length > 0 ? -1 / length : 0);
}

Vector2 Painter::ToPixel(Vector3 point) const {
    const Vector4 clip = view_ * Vector4(point, 1);
    return (Vector2(clip) / clip.w + 1.0f) / 2.0f * Vector2(Screen::Width(), Screen::Height());
}

void Painter::SetTint(Color tint) { tint_ = tint; }

void Painter::SetClip(std::optional<Rect> area) {
    Flush();
    clip_ = {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    if (!area) return glDisable(GL_SCISSOR_TEST);
    glEnable(GL_SCISSOR_TEST);
    const float left = std::round(area->x), bottom = std::round(area->y);
    const float right = std::round(area->x + area->width), top = std::round(area->y + area->height);
    clip_ = {left, bottom, std::max(right - left, 0.0f), std::max(top - bottom, 0.0f)};
    const auto whole = [](float value) { return static_cast<GLint>(value); };
    glScissor(whole(left), whole(bottom), whole(clip_.width), whole(clip_.height));
}

void Painter::SetDrawingMasks(bool drawing) {
    Flush();
    drawingMasks_ = drawing;
    const GLboolean visible = drawing ? GL_FALSE : GL_TRUE;
    glColorMask(visible, visible, visible, visible);
}

void Painter::SetOnlyPreparing(bool preparing) {
    Flush();
    isOnlyPreparing_ = preparing;
}

void Painter::Quad(const Texture& texture, const Rect& uv, const Matrix& place, const Rect& corners, Color color,
                   PaintStyle style) {
    std::optional<Rect> seen = uv;
    if (texture.IsScenery()) {
        // A picture of a list, which is scrolled fast, is made long before it comes into view.
        const Vector2 reach = texture.HasParts() ? Vector2(1) : Vector2(1.1f, 2);
        const auto soon = SeenPart(uv, view_ * place, corners, reach);
        if (soon) texture.Has(*soon);
        seen = SeenPart(uv, view_ * place, corners);
    }
    if (!seen) return;
    const Vector4 origin = place * Vector4(corners.x, corners.y, 0, 1);
    const Vector3 lower(origin), right = Vector3(place[0]) * corners.width, up = Vector3(place[1]) * corners.height;
    const Vector2 across = Vector2(view_ * Vector4(right, 0)) * pixelsOfClip_;  // in pixels
    const bool isOutside = IsOutside(lower, across, Vector2(view_ * Vector4(up, 0)) * pixelsOfClip_);
    if (!IsThere(texture, *seen, color.a > 0 && !isOutside)) return;
    texture.ShowAt(glm::length(across) / uv.width);
    Prepare(texture, style, 4);
    color = color * tint_;
    const auto first = static_cast<std::uint16_t>(vertices_.size());
    const auto [x, y, width, height] = texture.IsScenery() ? texture.Uv(uv) : uv;
    vertices_.push_back({lower, {x, y + height}, color});
    vertices_.push_back({lower + right, {x + width, y + height}, color});
    vertices_.push_back({lower + right + up, {x + width, y}, color});
    vertices_.push_back({lower + up, {x, y}, color});
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices_.push_back(static_cast<std::uint16_t>(first + corner));
}

void Painter::Draw(const Sprite& sprite, const Matrix& place, Color color, PaintStyle style) {
    sprite.Draw(*this, place, sprite.Bounds(), color, style);
}

void Painter::Triangles(const Texture& texture, std::span<const Vertex> vertices,
                        std::span<const std::uint16_t> indices, PaintStyle style) {
    if (!IsThere(texture, {0, 0, 1, 1}, true)) return;
    hasSolids_ |= style.solid;
    texture.ShowAt(0);
    Prepare(texture, style, vertices.size());
    const auto first = static_cast<std::uint16_t>(vertices_.size());
    for (const Vertex& vertex : vertices) vertices_.push_back({vertex.position, vertex.uv, vertex.color * tint_});
    for (const std::uint16_t index : indices) indices_.push_back(static_cast<std::uint16_t>(first + index));
}

// What is transparent or outside of the view is made ready, but not waited for. Large pictures are sent one by one, or
// a frame would take too long.
bool Painter::IsThere(const Texture& texture, const Rect& part, bool isSeen) {
    const bool isThere = texture.Has(part) && !(isCovered_ && texture.TakesTime());
    if (isOnlyPreparing_) {
        const bool isDue = isThere && texture.TakesTime() && !std::exchange(hasPrepared_, true);
        if (isDue) texture.Bind();
        return false;
    }
    if (isSeen && !isThere) missing_.push_back(&texture);
    return isSeen && isThere;
}

// Whether nothing is seen of a quad: a corner of it, and its sides in pixels. It would still cost an OpenGL call, and
// most of a long list lies outside of its view.
bool Painter::IsOutside(Vector3 corner, Vector2 right, Vector2 up) const {
    if (pixelsOfClip_.x == 0) return false;
    const Vector2 from = (Vector2(view_ * Vector4(corner, 1)) + 1.0f) * pixelsOfClip_;
    const Vector2 least = from + glm::min(right, 0.0f) + glm::min(up, 0.0f);
    const Vector2 most = from + glm::max(right, 0.0f) + glm::max(up, 0.0f);
    return least.x >= clip_.x + clip_.width || least.y >= clip_.y + clip_.height || most.x <= clip_.x ||
           most.y <= clip_.y;
}

// First draws what has been collected, if the next triangles can't be drawn in the same call.
void Painter::Prepare(const Texture& texture, PaintStyle style, std::size_t vertices) {
    if (&texture != texture_ || style != style_ || vertices_.size() + vertices > mostVertices) Flush();
    texture_ = &texture;
    style_ = style;
}

void Painter::Flush() {
    if (indices_.empty()) return;
    const void* const pixels[] = {texture_, texture_->next_.rgba.data()};  // others in each frame of a video
    AddToSum(pixels, sizeof(pixels));
    AddToSum(vertices_.data(), vertices_.size() * sizeof(Vertex));
    glUseProgram(program_);
    texture_->Bind();
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, style_.blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
    for (const GLenum test : {GL_DEPTH_TEST, GL_CULL_FACE}) (style_.solid ? glEnable : glDisable)(test);
    glDepthFunc(GL_LEQUAL);
    glFrontFace(GL_CW);
    UseMasks();

    glBindVertexArray(vertexArray_);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    const auto bytes = [](const auto& list) { return static_cast<GLsizeiptr>(list.size() * sizeof(list[0])); };
    glBufferData(GL_ARRAY_BUFFER, bytes(vertices_), vertices_.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, bytes(indices_), indices_.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indices_.size()), GL_UNSIGNED_SHORT, nullptr);
    vertices_.clear();
    indices_.clear();
}

void Painter::AddToSum(const void* bytes, std::size_t count) {
    if (Time::Scale() != 0) return;  // a game that goes on has other pictures anyway
    sum_ = sum_ * 31 + std::hash<std::string_view>()({static_cast<const char*>(bytes), count});
}

// Masks write ones into the stencil buffer and nothing else. Masked sprites are drawn where there are ones, or where
// there are none.
void Painter::UseMasks() {
    (drawingMasks_ || style_.mask != MaskInteraction::None ? glEnable : glDisable)(GL_STENCIL_TEST);
    if (drawingMasks_) {
        glStencilFunc(GL_ALWAYS, 1, 0xff);
    } else {
        glStencilFunc(style_.mask == MaskInteraction::VisibleInside ? GL_EQUAL : GL_NOTEQUAL, 1, 0xff);
    }
    glStencilOp(GL_KEEP, GL_KEEP, drawingMasks_ ? GL_REPLACE : GL_KEEP);
    glUniform1f(cutoutPlace_, drawingMasks_ ? 0.5f : 0.0f);
}

DESCRIBE_ENUM(Blend, MEMBERS(Alpha, Add))
DESCRIBE_ENUM(MaskInteraction, MEMBERS(None, VisibleInside, VisibleOutside))

}  // namespace engine
