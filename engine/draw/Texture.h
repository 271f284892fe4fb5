#pragma once

#include <memory>
#include <string>

#include "engine/draw/Pixels.h"
#include "engine/objects/Asset.h"

namespace engine {

class Svg;

// A picture that the graphics card can draw. It goes there when it is first drawn.
class Texture : public Asset {
public:
    explicit Texture(Pixels pixels);
    Texture(int width, int height);  // clear, to be filled by Write
    ~Texture() override;

    static Shared<Texture> FromFile(const std::string& path);  // SVG, PNG or JPEG; throws when there is none
    static Shared<Texture> White();                            // a single pixel, to fill areas with colour

    // In pixels of the picture: for an SVG those that its file speaks of, however finely it is rasterised.
    int Width() const { return width_; }
    int Height() const { return height_; }

    void Write(int x, int y, Pixels part);  // from its upper left corner on
    Pixels Replace(Pixels next);  // a video's next frame; hands back the memory of an earlier one, to be filled again

private:
    friend class Painter;

    struct Part {
        int x, y;
        Pixels pixels;
    };

    explicit Texture(std::unique_ptr<Svg> svg);
    unsigned Handle() const;  // the OpenGL texture
    void Upload() const;

    std::unique_ptr<Svg> svg_;  // where its pixels come from, if it is one
    int width_, height_;
    bool changes_ = false;             // often, and so has no smaller copies for being shown small
    mutable Pixels next_;              // what the card is to show,
    mutable bool waiting_ = false;     // and does not have yet
    mutable std::vector<Part> parts_;  // to be put on top of it
    mutable unsigned handle_ = 0;
    mutable int context_ = 0;  // the one that the handle belongs to
};

}  // namespace engine
