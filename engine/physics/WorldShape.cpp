#include "engine/physics/WorldShape.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <limits>

namespace engine {
namespace {

// How far the box reaches from its middle in a direction.
float Reach(const WorldShape& box, Vector3 direction) {
    float reach = 0;
    for (int i = 0; i < 3; ++i) reach += box.half[i] * std::abs(glm::dot(box.axes[i], direction));
    return reach;
}

Vector3 From(const WorldShape& shape, Vector3 point) {
    const Vector3 way = point - shape.center;
    return shape.isFlat ? Vector3(way.x, way.y, 0) : way;
}

// From a point, given from the middle of the box, to the nearest one in the box.
float DistanceTo(const WorldShape& box, Vector3 point) {
    Vector3 beyond = point;
    for (int i = 0; i < 3; ++i) {
        beyond -= box.axes[i] * std::clamp(glm::dot(point, box.axes[i]), -box.half[i], box.half[i]);
    }
    return glm::length(beyond);
}

}  // namespace

Rect WorldShape::Bounds() const {
    const float x = radius + Reach(*this, {1, 0, 0}), y = radius + Reach(*this, {0, 1, 0});
    return {center.x - x, center.y - y, 2 * x, 2 * y};
}

bool WorldShape::Contains(Vector3 point) const {
    const Vector3 way = From(*this, point);
    if (radius > 0) return glm::length(way) < radius;
    for (int i = 0; i < 3; ++i) {
        if (std::abs(glm::dot(way, axes[i])) >= half[i]) return false;
    }
    return true;
}

bool WorldShape::Overlaps(const WorldShape& other) const {
    const Vector3 way = From(*this, other.center);
    if (other.radius > 0) return DistanceTo(*this, way) < radius + other.radius;
    if (radius > 0) return DistanceTo(other, -way) < radius;

    // Two boxes are apart when they are so along one of their axes, or square to an edge of each.
    const auto apart = [&](Vector3 direction) {
        const float length = glm::length(direction);
        return length > 1e-4f &&
               std::abs(glm::dot(way, direction)) >= Reach(*this, direction) + Reach(other, direction);
    };
    for (int i = 0; i < 3; ++i) {
        if (apart(axes[i]) || apart(other.axes[i])) return false;
        for (int j = 0; j < 3; ++j) {
            if (apart(glm::cross(axes[i], other.axes[j]))) return false;
        }
    }
    return true;
}

std::optional<float> WorldShape::DistanceOn(const Ray& ray) const {
    const Vector3 way = center - ray.origin;
    if (radius > 0 && !isFlat) {
        const float nearest = glm::dot(way, ray.direction);
        const float aside = glm::dot(way, way) - nearest * nearest;
        if (aside >= radius * radius) return {};
        const float depth = std::sqrt(radius * radius - aside);
        if (nearest + depth < 0) return {};
        return std::max(nearest - depth, 0.0f);
    }
    float enter = 0, leave = std::numeric_limits<float>::max();
    for (int i = 0; i < 3; ++i) {
        const bool isDepth = isFlat && i == 2;
        if (radius > 0 && !isDepth) continue;
        const float thickness = isDepth ? 0 : half[i];
        const float middle = glm::dot(way, axes[i]), speed = glm::dot(ray.direction, axes[i]);
        if (std::abs(speed) < 1e-6f) {
            if (std::abs(middle) > thickness) return {};
            continue;
        }
        const float first = (middle - thickness) / speed, second = (middle + thickness) / speed;
        enter = std::max(enter, std::min(first, second));
        leave = std::min(leave, std::max(first, second));
    }
    if (enter > leave) return {};
    if (radius > 0 && glm::length(ray.origin + ray.direction * enter - center) >= radius) return {};
    return enter;
}

}  // namespace engine
