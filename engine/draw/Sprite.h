#pragma once

#include "engine/draw/Texture.h"

namespace engine {

// A part of a texture, ready to be placed. Every picture file in assets/ is one, whole and held in its middle; another
// pivot, scale or part is a small file of its own: <Sprite image="stage/lamp" pivot="0.5 0"/>.
class Sprite : public Asset {
public:
    Shared<Texture> texture;
    Rect area;                  // in pixels of the picture, from its lower left corner
    Vector2 pivot{0.5f, 0.5f};  // the point of the area that stands at the object's position
    float pixelsPerUnit = 100;
    float sharpness = 1;  // pixels of the texture for one of the picture

    static Shared<Sprite> Create(Shared<Texture> texture, Vector2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100);

    Vector2 Size() const { return area.Size(); }  // in pixels of the picture
    Rect Bounds() const;                          // in world units, around the pivot
    Rect Uv() const;                              // the area as shares of the texture, y down
};

}  // namespace engine
