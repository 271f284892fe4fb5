#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Sprite.h"
#include "engine/interface/Arranged.h"

namespace engine {

enum class Fill { Whole, Horizontal, Vertical, Radial };

// A sprite that fills its object's rectangle; without one, the rectangle itself in the image's colour.
class Image : public Drawable, public Sized {
public:
    Shared<Sprite> sprite;
    bool keepAspect = false;  // as large as it fits undistorted, in the middle
    Borders border;           // sides of the sprite, in its pixels, that keep their size while the middle stretches
    float roundness = 0;      // the radius of the corners, without a sprite

    Fill fill = Fill::Whole;  // a part is seen: from the left, from below, or clockwise from the top
    float fillAmount = 1;     // how much of it, 0 to 1
    bool fillReversed = false;

    bool takesTouches = true;  // keeps them from what lies behind, as long as it is not clear

    Vector2 WantedSize(float width) const override;
    void Draw(Painter& painter, const Matrix& place) override;

private:
    Rect Area() const;
};

}  // namespace engine
