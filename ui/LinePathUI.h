#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/interface/Image.h"

namespace game {

// Draws a path of level and upright pieces. Its points are places in the container.
class LinePathUI : public Component {
public:
    Ref<Image> linePrefab;
    Ref<Object> container;
    float thickness = 5;

    void AddPoint(Vector2 point) { points_.push_back(point); }
    void DrawLines();  // once, when it has all its points
    void SetColor(Color color);

private:
    std::vector<Vector2> points_;
    std::vector<Ref<Image>> segments_;
};

}  // namespace game
