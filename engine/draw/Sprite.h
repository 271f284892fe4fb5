#pragma once

#include "engine/base/Math.h"
#include "engine/draw/Texture.h"

namespace engine {

class Painter;
struct PaintStyle;

// A part of a texture, ready to be placed. Every picture file in assets/ is one, whole and held in its middle; another
// pivot, scale or part is a small file of its own: <Sprite texture="stage/lamp" pivot="0.5 0"/>.
class Sprite : public Asset {
public:
    Shared<Texture> texture;
    Rect area;                  // in pixels of the picture, from its lower left corner; all of it when empty
    Vector2 pivot{0.5f, 0.5f};  // the point of the area that stands at the object's position
    float pixelsPerUnit = 100;

    static Shared<Sprite> Create(Shared<Texture> texture, Vector2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100);

    Vector2 Size() const;  // in pixels of the picture
    Rect Bounds() const;   // in world units, around the pivot
    Rect Uv() const;       // the area as shares of the texture, y down

    // Stretched over a rectangle: its Bounds, if nothing else is wanted.
    virtual void Draw(Painter& painter, const Matrix& place, const Rect& corners, Color color,
                      const PaintStyle& style) const;
};

}  // namespace engine
