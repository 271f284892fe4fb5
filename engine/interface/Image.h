#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Sprite.h"
#include "engine/interface/Arranged.h"

namespace engine {

enum class Fill { Whole, Horizontal, Vertical, Radial };

// A sprite, stretched over its object's rectangle. Without a sprite, the rectangle is filled with the colour.
class Image : public Drawable, public Sized {
public:
    Shared<Sprite> sprite;
    bool keepAspect = false;  // not distorted: as large as it fits, in the middle
    Borders border;           // edges of the sprite, in its pixels, that keep their size when it is stretched
    float roundness = 0;      // the radius of the corners, without a sprite

    Fill fill = Fill::Whole;  // which way it fills up: from the left, from below, or clockwise from the top
    float fillAmount = 1;     // how much of it is seen, 0 to 1
    bool fillReversed = false;

    bool takesTouches = true;  // so that nothing behind it gets them; not while it is fully transparent

    Vector2 WantedSize(float width) const override;
    void Draw(Painter& painter, const Matrix& place) override;

private:
    Rect Area() const;
};

}  // namespace engine
