#pragma once

#define GLM_FORCE_CTOR_INIT  // vectors start as zero
#define GLM_FORCE_XYZW_ONLY
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <limits>

namespace engine {

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Matrix = glm::mat4;

// A rectangle by its lower left corner; y goes up, as everywhere in the engine.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    Vector2 Size() const { return {width, height}; }
    bool Contains(Vector2 point) const {
        return point.x >= x && point.y >= y && point.x <= x + width && point.y <= y + height;
    }
    bool Encloses(const Rect& other) const {  // with their rounding errors
        constexpr float little = 1e-5f;
        return other.x >= x - little && other.x + other.width <= x + width + little && other.y >= y - little &&
               other.y + other.height <= y + height + little;
    }
    bool Overlaps(const Rect& other) const {  // more than an edge
        return x < other.x + other.width && other.x < x + width && y < other.y + other.height && other.y < y + height;
    }
    bool operator==(const Rect&) const = default;
};

// Lengths at the four sides of a rectangle.
struct Borders {
    float left = 0, bottom = 0, right = 0, top = 0;

    Vector2 Size() const { return {left + right, bottom + top}; }
    bool operator==(const Borders&) const = default;
};

// The position, rotation (degrees about x, y and z, turned in the order z, x, y) and scale as one matrix.
Matrix Placement(Vector3 position, Vector3 rotation, Vector3 scale);

// The reverse of Placement, for a matrix without shear.
void TakeApart(const Matrix& matrix, Vector3& position, Vector3& rotation, Vector3& scale);

// The inverse; a matrix scaled to nothing along an axis, as flat things are, counts as unscaled there.
Matrix Inverse(Matrix matrix);

// Moves towards a target like a damped spring and never past it; `speed` is the caller's to keep between calls.
float SmoothDamp(float current, float target, float& speed, float smoothTime, float deltaTime);
Vector3 SmoothDamp(Vector3 current, Vector3 target, Vector3& speed, float smoothTime, float deltaTime);

// Towards zero, and no farther than an integer type goes; 0 for what is no number.
template <class T>
T Truncate(double number) {
    using Limits = std::numeric_limits<T>;
    if (!(number > static_cast<double>(Limits::min()))) return number == number ? Limits::min() : T{0};
    return number < static_cast<double>(Limits::max()) ? static_cast<T>(number) : Limits::max();
}

// From a to b by t, held between 0 and 1.
template <class T>
T Lerp(const T& a, const T& b, float t) {
    return a + (b - a) * (t < 0 ? 0.0f : t > 1 ? 1.0f : t);
}

}  // namespace engine
