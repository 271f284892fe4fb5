#pragma once

#include <future>
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/draw/Pixels.h"

namespace engine {

// An SVG picture. Other threads rasterise it, as finely as the screen needs it. A small one is made when it is loaded,
// to be ready when it is first drawn; one that could fill much of the screen, when it is asked for. Of a very large
// one, or one that is wider than the screen, only the part that is seen is made, and a little around it: so a stage can
// be much wider than the screen.
class Svg {
public:
    explicit Svg(std::string path);  // throws when there is no such picture

    Vector2 Size() const { return size_; }       // in pixels, as its file says
    bool IsLarge() const { return isLarge_; }    // only made when it is asked for,
    bool HasParts() const { return hasParts_; }  // and not all of it

    static float Sharpness();  // rasterised pixels for one pixel of a picture, on this screen

    // Parts are shares of the picture, with y going down.
    struct Raster {
        Rect part;
        Pixels pixels;  // multiplied by its opacity
    };
    void Want(const Rect& part);  // makes it, unless it is there, or another part is just being made
    bool IsComing() const { return coming_.valid(); }
    void Wait() const;             // until what is coming is there
    std::optional<Raster> Take();  // what has come
    void Forget() { part_ = {}; }  // nothing of it is there any more

private:
    std::string path_, text_;
    Vector2 size_;
    bool isLarge_, hasParts_;
    Rect part_;            // that has been or is being made,
    float sharpness_ = 0;  // this finely
    std::future<Pixels> coming_;
};

}  // namespace engine
