#pragma once

#include <optional>

#include "engine/base/Math.h"
#include "engine/draw/Camera.h"

namespace engine {

// A collider in world space: a turned box, or a sphere. The depth of a flat one matters only to rays.
struct WorldShape {
    bool isFlat = false;
    Vector3 center;
    Vector3 axes[3];   // of length 1
    Vector3 half;      // half of the box's size along each axis
    float radius = 0;  // of a sphere; 0 for a box

    Rect Bounds() const;
    bool Contains(Vector3 point) const;            // the edge doesn't belong to it
    bool Overlaps(const WorldShape& other) const;  // touching edges don't count; both have to be flat, or both solid
    std::optional<float> DistanceOn(const Ray& ray) const;  // to where the ray enters it; 0 when it starts inside
};

}  // namespace engine
