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

    // For files from outside. Nothing when this is no PNG or JPEG picture, or when a side has more than 4096 pixels.
    static std::shared_ptr<Pixels> Decode(std::span<const std::byte> file);
    static Pixels FromSvg(std::string_view text, int width);  // empty when it is no picture
    static Pixels FromFile(const std::string& path);          // throws when it can't be read
    std::vector<std::byte> EncodePng() const;

    void MultiplyByOpacity();  // as it has to be for drawing, so that edges get no dark rims
};

}  // namespace engine
