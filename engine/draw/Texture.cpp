#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "engine/draw/Painter.h"

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Pixels ToPixels(SDL_Surface* loaded) {
    const Surface surface(loaded ? SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                          SDL_FreeSurface);
    SDL_FreeSurface(loaded);
    if (!surface) return {};
    Pixels pixels{surface->w, surface->h, {}};
    const std::size_t row = static_cast<std::size_t>(surface->w) * 4;
    pixels.rgba.resize(row * static_cast<std::size_t>(surface->h));
    for (int y = 0; y < surface->h; ++y) {
        const auto* from = static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch;
        std::copy_n(from, row, pixels.rgba.data() + static_cast<std::size_t>(y) * row);
    }
    return pixels;
}

Pixels LoadSvg(const std::string& path, float sharpness) {
    const Surface natural(IMG_Load(path.c_str()), SDL_FreeSurface);
    if (!natural) return {};
    SDL_RWops* file = SDL_RWFromFile(path.c_str(), "rb");
    const int width = static_cast<int>(static_cast<float>(natural->w) * sharpness);
    Pixels pixels = ToPixels(IMG_LoadSizedSVG_RW(file, width, 0));
    SDL_RWclose(file);
    return pixels;
}

}  // namespace

Color Pixels::At(int x, int y) const {
    const std::uint8_t* pixel = &rgba[static_cast<std::size_t>(y * width + x) * 4];
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

std::shared_ptr<Pixels> Pixels::Decode(std::span<const std::byte> file) {
    SDL_RWops* bytes = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    if (!bytes) return nullptr;
    const bool known = IMG_isPNG(bytes) || IMG_isJPG(bytes);
    Pixels pixels = known ? ToPixels(IMG_Load_RW(bytes, 0)) : Pixels();
    SDL_RWclose(bytes);
    return pixels.rgba.empty() ? nullptr : std::make_shared<Pixels>(std::move(pixels));
}

std::vector<std::byte> Pixels::EncodePng() const {
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(rgba.data()), width, height, 32,
                                                             width * 4, SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    std::vector<std::byte> file(rgba.size() + 4096);  // never larger than the pixels and its headers
    SDL_RWops* bytes = SDL_RWFromMem(file.data(), static_cast<int>(file.size()));
    const bool written = surface && IMG_SavePNG_RW(surface.get(), bytes, 0) == 0;
    file.resize(written ? static_cast<std::size_t>(SDL_RWtell(bytes)) : 0);
    SDL_RWclose(bytes);
    return file;
}

Texture::Texture(Pixels pixels) : width_(pixels.width), height_(pixels.height), waiting_(std::move(pixels)) {}

Texture::~Texture() {
    if (handle_ && context_ == Painter::Context()) glDeleteTextures(1, &handle_);
}

void Texture::Replace(Pixels pixels) {
    width_ = pixels.width;
    height_ = pixels.height;
    waiting_ = std::move(pixels);
}

unsigned Texture::Handle() const {
    if (!handle_) {
        context_ = Painter::Context();
        glGenTextures(1, &handle_);
        glBindTexture(GL_TEXTURE_2D, handle_);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    }
    if (!waiting_.rgba.empty()) {
        // Colours are multiplied by their opacity, so that edges blend without dark rims.
        for (std::size_t i = 0; i < waiting_.rgba.size(); i += 4) {
            const unsigned opacity = waiting_.rgba[i + 3];
            if (opacity == 255) continue;
            for (std::size_t c = i; c < i + 3; ++c) {
                waiting_.rgba[c] = static_cast<std::uint8_t>((waiting_.rgba[c] * opacity + 127) / 255);
            }
        }
        glBindTexture(GL_TEXTURE_2D, handle_);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, waiting_.rgba.data());
        glGenerateMipmap(GL_TEXTURE_2D);
        waiting_ = {};
    }
    return handle_;
}

std::shared_ptr<Texture> Texture::FromFile(const std::string& path, float sharpness) {
    const bool isSvg = std::filesystem::path(path).extension() == ".svg";
    Pixels pixels = isSvg ? LoadSvg(path, sharpness) : ToPixels(IMG_Load(path.c_str()));
    if (pixels.rgba.empty()) throw std::runtime_error(path + ": " + IMG_GetError());
    return std::make_shared<Texture>(std::move(pixels));
}

const std::shared_ptr<Texture>& Texture::White() {
    static const auto white = std::make_shared<Texture>(Pixels{1, 1, {255, 255, 255, 255}});
    return white;
}

}  // namespace engine
