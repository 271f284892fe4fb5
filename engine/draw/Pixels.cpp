#include "engine/draw/Pixels.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "engine/storage/Files.h"

namespace engine {
namespace {

using SdlSurface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
using Stream = std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)>;

// The upper left part of a surface, which it frees; empty when that is null.
Pixels ToPixels(SDL_Surface* loaded, int mostWidth = Pixels::longestSide, int mostHeight = Pixels::longestSide) {
    SdlSurface surface(loaded, SDL_FreeSurface);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        surface.reset(SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0));
    }
    if (!surface) return {};
    Pixels pixels{std::min(surface->w, mostWidth), std::min(surface->h, mostHeight), {}};
    const std::size_t row = static_cast<std::size_t>(pixels.width) * 4;
    pixels.rgba.resize(row * static_cast<std::size_t>(pixels.height));
    for (int y = 0; y < pixels.height; ++y) {
        const auto* from = static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch;
        std::copy_n(from, row, pixels.rgba.data() + static_cast<std::size_t>(y) * row);
    }
    return pixels;
}

// The longer side of a PNG or JPEG picture, as its header tells it; nothing when the header is hidden behind something
// that the decoder would skip.
std::optional<std::size_t> LongerSide(std::span<const std::byte> file, bool isPng) {
    const auto read = [&](std::size_t at, int bytes) {
        std::size_t number = 0;
        for (; bytes > 0 && at < file.size(); --bytes) number = number << 8 | std::to_integer<std::size_t>(file[at++]);
        return number;
    };
    if (isPng) {
        constexpr std::size_t header = 0x49484452;  // "IHDR"
        return read(12, 4) == header ? std::optional(std::max(read(16, 4), read(20, 4))) : std::nullopt;
    }
    for (std::size_t at = 2; read(at, 1) == 0xFF; at += 2 + read(at + 2, 2)) {  // from one part of a JPEG to the next
        const std::size_t part = read(at + 1, 1);
        const bool hasLength = part >= 0xC0 && part != 0xFF && (part < 0xD0 || part > 0xD9);
        if (!hasLength) return std::nullopt;
        const bool isFrame = part <= 0xCF && part != 0xC4 && part != 0xC8 && part != 0xCC;
        if (isFrame) return std::max(read(at + 5, 2), read(at + 7, 2));
    }
    return std::nullopt;
}

}  // namespace

Color Pixels::At(int x, int y) const {
    const std::uint8_t* pixel = &rgba[static_cast<std::size_t>(y * width + x) * 4];
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

std::shared_ptr<Pixels> Pixels::Decode(std::span<const std::byte> file) {
    const Stream bytes(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), SDL_RWclose);
    const bool isPng = bytes && IMG_isPNG(bytes.get());
    if (!isPng && !(bytes && IMG_isJPG(bytes.get()))) return nullptr;
    if (LongerSide(file, isPng).value_or(longestSide + 1) > longestSide) return nullptr;
    Pixels pixels = ToPixels(IMG_Load_RW(bytes.get(), 0));
    return pixels.rgba.empty() ? nullptr : std::make_shared<Pixels>(std::move(pixels));
}

Pixels Pixels::FromSvg(std::string_view text, int width, int height) {
    const Stream bytes(SDL_RWFromConstMem(text.data(), static_cast<int>(text.size())), SDL_RWclose);
    if (!bytes) return {};
    width = std::max(width, 1), height = std::max(height, 1);  // without a width it would become as high as possible
    SDL_Surface* drawn = IMG_LoadSizedSVG_RW(bytes.get(), std::min(width, longestSide), longestSide);
    if (!drawn) return {};
    // It may have a clear line too much at the right and below, which would be seen as a gap between two pictures.
    const auto without = [](int drawnSize, int size) { return drawnSize == size + 1 ? size : drawnSize; };
    return ToPixels(drawn, without(drawn->w, width), without(drawn->h, height));
}

Pixels Pixels::FromFile(const std::string& path) {
    const auto pixels = Decode(Files::ReadBytes(path));
    if (!pixels) throw std::runtime_error(path + ": no PNG or JPEG picture, or too large a one");
    return std::move(*pixels);
}

std::vector<std::byte> Pixels::EncodePng() const {
    const SdlSurface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(rgba.data()), width, height,
                                                                32, width * 4, SDL_PIXELFORMAT_RGBA32),
                             SDL_FreeSurface);
    // Noise does not shrink; every row needs a byte more, and there are headers.
    std::vector<std::byte> file(rgba.size() * 101 / 100 + static_cast<std::size_t>(height) * 2 + 4096);
    const Stream bytes(SDL_RWFromMem(file.data(), static_cast<int>(file.size())), SDL_RWclose);
    const bool written = surface && IMG_SavePNG_RW(surface.get(), bytes.get(), 0) == 0;
    file.resize(written ? static_cast<std::size_t>(SDL_RWtell(bytes.get())) : 0);
    return file;
}

void Pixels::MultiplyByOpacity() {
    for (std::size_t i = 0; i < rgba.size(); i += 4) {
        const unsigned opacity = rgba[i + 3];
        if (opacity == 255) continue;
        for (std::size_t c = i; c < i + 3; ++c) rgba[c] = static_cast<std::uint8_t>((rgba[c] * opacity + 127) / 255);
    }
}

}  // namespace engine
