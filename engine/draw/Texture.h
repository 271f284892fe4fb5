#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Asset.h"

namespace engine {

// A picture in memory: rows from top to bottom, each pixel red, green, blue and opacity.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;

    Color At(int x, int y) const;

    // Nothing when the bytes are no PNG or JPEG picture.
    static std::shared_ptr<Pixels> Decode(std::span<const std::byte> file);
    std::vector<std::byte> EncodePng() const;
};

// A picture that the graphics card can draw. It goes there when it is first drawn.
class Texture : public Asset {
public:
    explicit Texture(Pixels pixels);
    ~Texture() override;

    int Width() const { return width_; }
    int Height() const { return height_; }
    void Replace(Pixels pixels);  // a video's next frame

    // SVG, PNG or JPEG. An SVG is drawn at `sharpness` times its own size, so that it can be shown larger.
    static std::shared_ptr<Texture> FromFile(const std::string& path, float sharpness = 2);
    static const std::shared_ptr<Texture>& White();  // one white pixel, to fill areas with colour

private:
    friend class Painter;
    unsigned Handle() const;  // the OpenGL texture

    int width_, height_;
    mutable Pixels waiting_;  // not on the card yet
    mutable unsigned handle_ = 0;
    mutable int context_ = 0;  // the one that the handle belongs to
};

}  // namespace engine
