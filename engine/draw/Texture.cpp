#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <filesystem>
#include <mutex>

#include "engine/draw/Painter.h"
#include "engine/draw/Svg.h"
#include "engine/storage/Resources.h"
#include "engine/time/TimeLimit.h"

namespace engine {
namespace {

constexpr Rect whole{0, 0, 1, 1};

std::mutex lock;  // workers make textures, too
std::vector<const Texture*> textures;
int pictures = 0;  // that were begun so far

}  // namespace

Texture::Texture(Kind kind, int width, int height) : kind_(kind), width_(width), height_(height) {}

Texture::Texture(Pixels pixels) : Texture(Kind::Picture, pixels.width, pixels.height) {
    next_ = std::move(pixels);
    next_.MultiplyByOpacity();
    isWaiting_ = true;
    fineness_ = static_cast<float>(width_);
    Enlist();
}

Texture::Texture(int width, int height) : Texture(Kind::Page, width, height) {
    isWaiting_ = true;
    Enlist();
}

Texture::Texture(std::unique_ptr<Svg> svg)
    : Texture(svg->IsLarge() ? Kind::Scenery : Kind::Picture, static_cast<int>(std::lround(svg->Size().x)),
              static_cast<int>(std::lround(svg->Size().y))) {
    svg_ = std::move(svg);
    Enlist();
}

void Texture::Enlist() const {
    const std::lock_guard guard(lock);
    textures.push_back(this);
}

Texture::~Texture() {
    if (handle_ && context_ == Painter::Context()) glDeleteTextures(1, &handle_);
    const std::lock_guard guard(lock);
    std::erase(textures, this);
}

Shared<Texture> Texture::FromFile(const std::string& path) {
    if (std::filesystem::path(path).extension() != ".svg") return std::make_shared<Texture>(Pixels::FromFile(path));
    return Shared<Texture>(new Texture(std::make_unique<Svg>(path)));
}

Shared<Texture> Texture::White() {
    return Resources::Once([] { return std::make_shared<Texture>(Pixels{1, 1, {255, 255, 255, 255}}); });
}

void Texture::Write(int x, int y, const Pixels& part) {
    Written& written = news_.emplace_back(Written{x, y, part.width, part.height, {}});
    for (std::size_t i = 3; i < part.rgba.size(); i += 4) written.opacity.push_back(part.rgba[i]);
}

Pixels Texture::Replace(Pixels next) {
    kind_ = Kind::Video;
    fineness_ = 0;
    width_ = next.width;
    height_ = next.height;
    isWaiting_ = true;
    next.MultiplyByOpacity();
    return std::exchange(next_, std::move(next));
}

std::size_t Texture::Memory() {
    const std::lock_guard guard(lock);
    std::size_t sum = 0;
    for (const Texture* each : textures) sum += each->bytes_;
    return sum;
}

// --- For the painter

bool Texture::PrepareAll(float seconds) {
    const std::lock_guard guard(lock);
    const TimeLimit limit(seconds);
    ++pictures;
    bool areReady = true;
    for (const Texture* each : textures) {
        if (each->IsIdle(seconds > 0)) each->Forget();
        areReady &= each->Prepare(!limit.IsReached());
    }
    return areReady;
}

// Whether it probably won't be seen, and is made anew if it is. Behind a curtain, where each picture shows all of the
// new scene, large ones are what the last scene has left. Small ones have to be there at once, as those of a dialogue:
// they only go when a scene was open for long and never needed them.
bool Texture::IsIdle(bool isCovered) const {
    if (!svg_ || !handle_ || svg_->IsComing()) return false;
    constexpr int second = 60;
    const int unseen = pictures - seenIn_;
    return IsScenery() ? unseen > (isCovered ? 10 : 5 * second) : !wasSeen_ && unseen > 20 * second;
}

bool Texture::Prepare(bool mayBeSent) const {
    if (svg_) {
        if (!IsScenery() && (handle_ || mayBeSent)) svg_->Want(whole);  // again, if the screen has grown
        if (auto raster = svg_->Take()) {
            part_ = raster->part;
            next_ = std::move(raster->pixels);
            fineness_ = static_cast<float>(next_.width) / part_.width;
            isWaiting_ = true;
            seenIn_ = pictures;
        }
    }
    if (isWaiting_ && mayBeSent) Send();
    const bool isFirstComing = svg_ && svg_->IsComing() && !handle_;
    return !isWaiting_ && !isFirstComing;
}

bool Texture::HasParts() const { return svg_ && svg_->HasParts(); }

bool Texture::Has(const Rect& part) const {
    seenIn_ = pictures;
    wasSeen_ = true;
    if (svg_ && (IsScenery() || !handle_)) svg_->Want(part);
    return (handle_ || isWaiting_) && (!IsScenery() || part_.Encloses(part));
}

Rect Texture::Uv(const Rect& part) const {
    return {(part.x - part_.x) / part_.width, (part.y - part_.y) / part_.height, part.width / part_.width,
            part.height / part_.height};
}

void Texture::Bind() const {
    if (isWaiting_) Send();
    glBindTexture(GL_TEXTURE_2D, handle_);
    if (isSmall_ && !hasCopies_) AddCopies();
    for (const Written& part : news_) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, part.y, part.width, part.height, GL_RED, GL_UNSIGNED_BYTE,
                        part.opacity.data());
    }
    news_.clear();
}

void Texture::Send() const {
    if (handle_) glDeleteTextures(1, &handle_);  // to write into one that is still being drawn would mean to wait
    glGenTextures(1, &handle_);
    context_ = Painter::Context();
    glBindTexture(GL_TEXTURE_2D, handle_);
    for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
        glTexParameteri(GL_TEXTURE_2D, axis, GL_CLAMP_TO_EDGE);
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    isWaiting_ = hasCopies_ = false;
    if (kind_ == Kind::Page) {  // one byte for a pixel, which stands for all colours
        for (const GLenum color : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
            glTexParameteri(GL_TEXTURE_2D, color, GL_RED);
        }
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        bytes_ = static_cast<std::size_t>(width_) * static_cast<std::size_t>(height_);
        const std::vector<std::uint8_t> clear(bytes_);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width_, height_, 0, GL_RED, GL_UNSIGNED_BYTE, clear.data());
        return;
    }
    bytes_ = next_.rgba.size();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, next_.width, next_.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 next_.rgba.data());
    if (kind_ != Kind::Video) next_ = {};
    constexpr std::size_t little = 256 * 256 * 4;
    if (fineness_ > 0 && bytes_ <= little) AddCopies();
}

// Smaller ones, without which it would flicker when it is drawn small. Most large pictures never are, and save a
// quarter of their memory.
void Texture::AddCopies() const {
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    bytes_ = bytes_ * 4 / 3;
    hasCopies_ = true;
}

void Texture::Forget() const {
    glDeleteTextures(1, &handle_);
    handle_ = 0;
    bytes_ = 0;
    next_ = {};
    isWaiting_ = false;
    svg_->Forget();
}

static const bool known = Resources::AddKind(typeid(Texture), {".svg", ".png", ".jpg"}, Texture::FromFile);

}  // namespace engine
