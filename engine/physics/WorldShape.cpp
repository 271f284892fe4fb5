#include "engine/physics/WorldShape.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <limits>

namespace engine {
namespace {

// How far the box reaches from its centre in a direction.
float Reach(const WorldShape& box, Vector3 direction) {
    float reach = 0;
    for (int i = 0; i < 3; ++i) reach += box.half[i] * std::abs(glm::dot(box.axes[i], direction));
    return reach;
}

// Whether a point, relative to the centre, lies inside.
bool Covers(const WorldShape& shape, Vector3 point) {
    if (shape.radius > 0) return glm::length(point) < shape.radius;
    for (int i = 0; i < 3; ++i) {
        if (std::abs(glm::dot(point, shape.axes[i])) >= shape.half[i]) return false;
    }
    return true;
}

// A point relative to the centre; flat shapes ignore its depth.
Vector3 Relative(const WorldShape& shape, Vector3 point) {
    const Vector3 way = point - shape.center;
    return shape.isFlat ? Vector3(way.x, way.y, 0) : way;
}

// From a point, relative to the centre, to the nearest point of the box.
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

bool WorldShape::Contains(Vector3 point) const { return Covers(*this, Relative(*this, point)); }

bool WorldShape::Overlaps(const WorldShape& other) const {
    const Vector3 way = Relative(*this, other.center);
    if (other.radius > 0) return DistanceTo(*this, way) < radius + other.radius;
    if (radius > 0) return DistanceTo(other, -way) < radius;

    // Two boxes are apart when there is a gap between them along an axis of one of them, or along a line that is
    // perpendicular to an edge of each.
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
    if (isFlat) {
        const float speed = glm::dot(ray.direction, axes[2]);
        const float distance = glm::dot(way, axes[2]) / speed;
        if (speed == 0 || distance < 0 || !Covers(*this, ray.direction * distance - way)) return {};
        return distance;
    }
    if (radius > 0) {
        const float nearest = glm::dot(way, ray.direction);
        const float depth = radius * radius - glm::dot(way, way) + nearest * nearest;
        if (depth <= 0 || nearest + std::sqrt(depth) < 0) return {};
        return std::max(nearest - std::sqrt(depth), 0.0f);
    }
    // The part of the ray that is between both sides of the box on every axis.
    float enter = 0, leave = std::numeric_limits<float>::max();
    for (int i = 0; i < 3; ++i) {
        const float middle = glm::dot(way, axes[i]), speed = glm::dot(ray.direction, axes[i]);
        if (std::abs(speed) < 1e-6f) {
            if (std::abs(middle) > half[i]) return {};
            continue;
        }
        const float one = (middle - half[i]) / speed, other = (middle + half[i]) / speed;
        enter = std::max(enter, std::min(one, other));
        leave = std::min(leave, std::max(one, other));
    }
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

}  // namespace engine
