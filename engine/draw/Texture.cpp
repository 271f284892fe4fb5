#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>

#include <filesystem>

#include "engine/draw/Painter.h"
#include "engine/draw/Svg.h"
#include "engine/storage/Resources.h"

namespace engine {

Texture::Texture(Pixels pixels)
    : width_(pixels.width), height_(pixels.height), next_(std::move(pixels)), waiting_(true) {
    next_.MultiplyByOpacity();
}

Texture::Texture(int width, int height)
    : Texture(Pixels{width, height, std::vector<std::uint8_t>(std::size_t{4} * width * height)}) {
    changes_ = true;
}

Texture::Texture(std::unique_ptr<Svg> svg)
    : svg_(std::move(svg)),
      width_(static_cast<int>(std::lround(svg_->Size().x))),
      height_(static_cast<int>(std::lround(svg_->Size().y))) {}

Texture::~Texture() {
    if (handle_ && context_ == Painter::Context()) glDeleteTextures(1, &handle_);
}

Shared<Texture> Texture::FromFile(const std::string& path) {
    if (std::filesystem::path(path).extension() != ".svg") return std::make_shared<Texture>(Pixels::FromFile(path));
    return Shared<Texture>(new Texture(std::make_unique<Svg>(path)));
}

Shared<Texture> Texture::White() {
    return Resources::Once([] { return std::make_shared<Texture>(Pixels{1, 1, {255, 255, 255, 255}}); });
}

void Texture::Write(int x, int y, Pixels part) {
    part.MultiplyByOpacity();
    parts_.push_back({x, y, std::move(part)});
}

Pixels Texture::Replace(Pixels next) {
    changes_ = true;
    width_ = next.width;
    height_ = next.height;
    waiting_ = true;
    next.MultiplyByOpacity();
    return std::exchange(next_, std::move(next));
}

unsigned Texture::Handle() const {
    if (svg_) {
        if (auto finer = svg_->Take()) {
            next_ = std::move(*finer);
            waiting_ = true;
        }
    }
    if (waiting_) Upload();
    for (const Part& part : parts_) {
        glBindTexture(GL_TEXTURE_2D, handle_);
        glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, part.y, part.pixels.width, part.pixels.height, GL_RGBA,
                        GL_UNSIGNED_BYTE, part.pixels.rgba.data());
    }
    parts_.clear();
    return handle_;
}

void Texture::Upload() const {
    if (!handle_) {
        context_ = Painter::Context();
        glGenTextures(1, &handle_);
    }
    glBindTexture(GL_TEXTURE_2D, handle_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, next_.width, next_.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 next_.rgba.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, changes_ ? GL_LINEAR : GL_LINEAR_MIPMAP_LINEAR);
    waiting_ = false;
    if (changes_) return;
    glGenerateMipmap(GL_TEXTURE_2D);
    next_ = {};
}

static const bool known = Resources::AddKind(typeid(Texture), {".svg", ".png", ".jpg"}, Texture::FromFile);

}  // namespace engine
