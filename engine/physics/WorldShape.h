#pragma once

#include <optional>

#include "engine/base/Math.h"
#include "engine/draw/Camera.h"

namespace engine {

// A collider as it stands in the world: a turned box, or a ball. Of flat ones, the depth counts for rays alone.
struct WorldShape {
    bool isFlat = false;
    Vector3 center;
    Vector3 axes[3];  // of length 1
    Vector3 half;     // half of the box's size along them
    float radius = 0;

    Rect Bounds() const;
    bool Contains(Vector3 point) const;                     // without the edge
    bool Overlaps(const WorldShape& other) const;           // more than an edge; both flat, or both solid
    std::optional<float> DistanceOn(const Ray& ray) const;  // to where the ray enters it; 0 from inside
};

}  // namespace engine
