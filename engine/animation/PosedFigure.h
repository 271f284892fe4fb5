#pragma once

#include <string_view>
#include <vector>

#include "engine/animation/Figure.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Sprite.h"

namespace engine {

// How a part differs from the way it was drawn. The parts inside of it move along.
struct PartPose {
    Vector2 move{0, 0};     // in pixels of the picture; y goes up
    float turn = 0;         // in degrees, counterclockwise
    Vector2 stretch{1, 1};  // away from its joint
    bool shown = true;
    Color color;
};

// A figure in a pose, as a sprite for a SpriteRenderer. Its bounds are those of the figure at rest, whatever the pose.
// In a rectangle of other proportions it is not distorted, and stands in the middle of the lower edge.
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
