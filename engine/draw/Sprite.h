#pragma once

#include "engine/base/Math.h"
#include "engine/draw/Texture.h"

namespace engine {

class Painter;
struct PaintStyle;

// A picture, or a part of one, with a size in the world and a pivot. Every picture file in assets/ can be used as a
// sprite: the whole of it, with the pivot in the middle. For another pivot, scale or part, write a small file:
// <Sprite texture="stage/lamp" pivot="0.5 0"/>.
class Sprite : public Asset {
public:
    Shared<Texture> texture;    // not seen without
    Rect area;                  // in pixels of the picture, from its lower left corner; all of it when empty
    Vector2 pivot{0.5f, 0.5f};  // the point of the area that stands at the object's position
    float pixelsPerUnit = 100;

    static Shared<Sprite> Create(Shared<Texture> texture, Vector2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100);
    static Shared<Sprite> Decode(std::span<const std::byte> file);  // as Pixels::Decode; may give nothing

    Vector2 Size() const;  // in pixels of the picture
    Rect Bounds() const;   // in world units, around the pivot
    Rect Uv() const;       // the area as shares of the texture, y down

    // Stretches it over a rectangle; with its Bounds() it has its own size.
    virtual void Draw(Painter& painter, const Matrix& place, const Rect& corners, Color color,
                      const PaintStyle& style) const;
};

}  // namespace engine
