#pragma once

#include <cstddef>
#include <memory>
#include <string>

#include "engine/base/Math.h"
#include "engine/draw/Pixels.h"
#include "engine/objects/Asset.h"

namespace engine {

class Svg;

// A picture for drawing. It is sent to the graphics card when it is first drawn, or earlier, behind a curtain
// (Picture::SetCovered).
class Texture : public Asset {
public:
    explicit Texture(Pixels pixels);
    Texture(int width, int height);  // a white page, clear until Write makes parts of it opaque
    ~Texture() override;

    static Shared<Texture> FromFile(const std::string& path);  // SVG, PNG or JPEG; throws when there is none
    static Shared<Texture> White();                            // a single pixel, to fill areas with colour

    // In pixels of the picture; for an SVG the size in its file, however finely it is rasterised.
    int Width() const { return width_; }
    int Height() const { return height_; }

    // On a page: x and y from the upper left corner. Only the opacity of the pixels counts.
    void Write(int x, int y, const Pixels& part);

    // Shows another picture from now on, as a video does in every frame. Returns an earlier one, whose memory can be
    // used for the next.
    Pixels Replace(Pixels next);

    static std::size_t Memory();  // bytes that all of them take on the graphics card

private:
    friend class Painter;

    enum class Kind {
        Picture,
        Scenery,  // a large SVG: only what is drawn of it is there, and nothing some seconds later
        Page,
        Video
    };
    struct Written {
        int x, y, width, height;
        std::vector<std::uint8_t> opacity;
    };

    Texture(Kind kind, int width, int height);
    explicit Texture(std::unique_ptr<Svg> svg);

    // Before each picture: takes what workers have made. Behind a curtain, it also sends textures for so many seconds,
    // and tells whether all that are loaded are there now.
    static bool PrepareAll(float seconds);
    bool Prepare(bool mayBeSent) const;
    bool IsIdle(bool isCovered) const;

    // Parts are shares of the picture, with y going down.
    bool IsScenery() const { return kind_ == Kind::Scenery; }
    bool HasParts() const;             // of which only those have to be there that are seen
    bool Has(const Rect& part) const;  // ready to be drawn; if not, it is being made from now on
    bool TakesTime() const { return isWaiting_ && next_.rgba.size() > 10'000; }  // to be sent
    Rect Uv(const Rect& part) const;                                             // as a share of the OpenGL texture
    void ShowAt(float width) const { isSmall_ |= width < fineness_ * 0.7f; }     // of all of it, in screen pixels
    void Bind() const;  // as OpenGL's texture, with everything sent

    void Enlist() const;
    void Send() const;
    void AddCopies() const;
    void Forget() const;

    Kind kind_;
    int width_, height_;
    std::unique_ptr<Svg> svg_;           // where its pixels come from, if it is one
    mutable Rect part_{0, 0, 1, 1};      // that is there
    mutable Pixels next_;                // for the graphics card
    mutable bool isWaiting_ = false;     // next_ is not there yet
    mutable std::vector<Written> news_;  // written on a page, and not there yet
    mutable int seenIn_ = 0;             // the last picture that showed it, or for which it was made
    mutable bool wasSeen_ = false;
    mutable float fineness_ = 0;  // pixels across all of it; 0 if it needs no smaller copies
    mutable bool isSmall_ = false, hasCopies_ = false;
    mutable unsigned handle_ = 0;
    mutable int context_ = 0;  // the one that the handle belongs to
    mutable std::size_t bytes_ = 0;
};

}  // namespace engine
