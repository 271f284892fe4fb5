#pragma once

#include <future>
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/draw/Pixels.h"

namespace engine {

// A picture that can be had in any size. It is rasterised as finely as the screen needs it, beside the running game: as
// soon as it is loaded, to be there when it is drawn, and again when the screen has become much larger.
class Svg {
public:
    explicit Svg(std::string path);  // throws when there is no such picture

    Vector2 Size() const { return size_; }  // that its file speaks of

    // A picture that has become ready since the last call, multiplied by its opacity. The first one is waited for.
    std::optional<Pixels> Take();

private:
    void Rasterise(float sharpness);

    std::string path_, text_;
    Vector2 size_;
    float sharpness_ = 0;  // pixels for one of its own size
    std::future<Pixels> coming_;
    bool hasGiven_ = false;
};

}  // namespace engine
