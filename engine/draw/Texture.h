#pragma once

#include <memory>
#include <string>

#include "engine/draw/Pixels.h"
#include "engine/objects/Asset.h"

namespace engine {

class Svg;

// A picture for drawing. It is sent to the graphics card when it is first drawn.
class Texture : public Asset {
public:
    explicit Texture(Pixels pixels);
    Texture(int width, int height);  // clear, to be filled by Write
    ~Texture() override;

    static Shared<Texture> FromFile(const std::string& path);  // SVG, PNG or JPEG; throws when there is none
    static Shared<Texture> White();                            // a single pixel, to fill areas with colour

    // In pixels of the picture; for an SVG the size in its file, however finely it is rasterised.
    int Width() const { return width_; }
    int Height() const { return height_; }

    void Write(int x, int y, Pixels part);  // x and y from the upper left corner

    // Shows another picture from now on, as a video does in every frame. Returns an earlier one, whose memory can be
    // used for the next.
    Pixels Replace(Pixels next);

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
    bool changes_ = false;             // often: smaller copies, for drawing it small, would not pay
    mutable Pixels next_;              // for the graphics card
    mutable bool waiting_ = false;     // next_ is not there yet
    mutable std::vector<Part> parts_;  // written on top of it, and not there yet
    mutable unsigned handle_ = 0;
    mutable int context_ = 0;  // the one that the handle belongs to
};

}  // namespace engine
