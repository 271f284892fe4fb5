#pragma once

#include <future>
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/draw/Pixels.h"

namespace engine {

// An SVG picture. It is rasterised as finely as the screen needs it, on another thread: once when it is loaded, to be
// ready when it is first drawn, and again when the screen has become much larger.
class Svg {
public:
    explicit Svg(std::string path);  // throws when there is no such picture

    Vector2 Size() const { return size_; }  // in pixels, as its file says

    // The rasterised picture, multiplied by its opacity, if it is new since the last call. The first call waits for it.
    std::optional<Pixels> Take();

private:
    void Rasterise(float sharpness);

    std::string path_, text_;
    Vector2 size_;
    float sharpness_ = 0;  // rasterised pixels for one pixel of its size
    std::future<Pixels> coming_;
    bool hasGiven_ = false;
};

}  // namespace engine
