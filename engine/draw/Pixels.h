#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"

namespace engine {

// A picture in memory: rows from top to bottom, each pixel red, green, blue and opacity.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;

    Color At(int x, int y) const;

    // A small file can hold a huge picture. A larger one is not read, or drawn smaller if it is an SVG. It is also what
    // every graphics card can do.
    static constexpr int longestSide = 4096;

    // Nothing when it is no PNG or JPEG picture. FromFile throws then.
    static std::shared_ptr<Pixels> Decode(std::span<const std::byte> file);
    static Pixels FromFile(const std::string& path);
    static Pixels FromSvg(std::string_view text, int width, int height);  // empty when it is no picture
    std::vector<std::byte> EncodePng() const;

    void MultiplyByOpacity();  // as it has to be for drawing, so that edges get no dark rims
};

}  // namespace engine
