#pragma once

#include <string_view>
#include <vector>

#include "engine/animation/Figure.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Sprite.h"

namespace engine {

// Where a part is, as seen from where it was drawn. The parts in it go along.
struct PartPose {
    Vector2 move{0, 0};     // in pixels of the picture; y goes up
    float turn = 0;         // in degrees, against the clock
    Vector2 stretch{1, 1};  // away from its joint
    bool shown = true;
    Color color;
};

// A figure in a pose: a sprite like any other, so that a SpriteRenderer gives the whole its colour, order and bounds.
// The bounds are those of the figure at rest: a camera that looks at it stays calm. In a rectangle of another shape it
// stands undistorted, in the middle of the lower edge.
class PosedFigure : public Sprite {
public:
    explicit PosedFigure(Shared<Figure> figure);

    PartPose* Find(std::string_view part);

    void Draw(Painter& painter, const Matrix& place, const Rect& corners, Color color,
              const PaintStyle& style) const override;

private:
    Shared<Figure> figure_;
    std::vector<PartPose> poses_;  // one for each part
};

}  // namespace engine
