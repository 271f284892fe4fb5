/*
 * Builds transformation matrices, takes them apart, inverts them, and eases values towards a
 * target. Placement and TakeApart share one convention, columns of Y * X * Z with each axis
 * scaled, so a change to the order of turning in one must be made in the other. Inverse also copes
 * with flat matrices. SmoothDamp keeps no state but the caller's speed.
 */
#include "engine/base/Math.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>
#include <glm/matrix.hpp>

namespace engine {

Matrix Placement(Vector3 position, Vector3 rotation, Vector3 scale) {
    const Vector3 r = rotation * (glm::pi<float>() / 180);
    const float cx = std::cos(r.x), sx = std::sin(r.x);
    const float cy = std::cos(r.y), sy = std::sin(r.y);
    const float cz = std::cos(r.z), sz = std::sin(r.z);
    Matrix m(1);  // columns of Y * X * Z
    m[0] = Vector4(cy * cz + sy * sx * sz, cx * sz, -sy * cz + cy * sx * sz, 0) * scale.x;
    m[1] = Vector4(-cy * sz + sy * sx * cz, cx * cz, sy * sz + cy * sx * cz, 0) * scale.y;
    m[2] = Vector4(sy * cx, -sx, cy * cx, 0) * scale.z;
    m[3] = Vector4(position, 1);
    return m;
}

void TakeApart(const Matrix& matrix, Vector3& position, Vector3& rotation, Vector3& scale) {
    position = Vector3(matrix[3]);
    Vector3 axes[3];
    for (int i = 0; i < 3; ++i) {
        axes[i] = Vector3(matrix[i]);
        scale[i] = std::sqrt(axes[i].x * axes[i].x + axes[i].y * axes[i].y + axes[i].z * axes[i].z);
        if (scale[i] > 0) axes[i] /= scale[i];
    }
    // Points along the third axis if the matrix isn't mirrored, and against it if it is.
    const Vector3 cross(axes[0].y * axes[1].z - axes[0].z * axes[1].y, axes[0].z * axes[1].x - axes[0].x * axes[1].z,
                        axes[0].x * axes[1].y - axes[0].y * axes[1].x);
    if (scale.z == 0) {
        axes[2] = cross;  // flat things have no depth to tell the third axis from
    } else if (cross.x * axes[2].x + cross.y * axes[2].y + cross.z * axes[2].z < 0) {
        // The matrix doesn't tell which axis was mirrored, so x always takes the sign. A scale of
        // (1, -1, 1) comes back as (-1, 1, 1) with another rotation, which makes the same matrix.
        scale.x = -scale.x;  // mirrored
        axes[0] = -axes[0];
    }
    constexpr float degrees = 180 / glm::pi<float>();
    // Rounding can push the sine just past 1, where asin gives NaN.
    rotation.x = std::asin(std::clamp(-axes[2].y, -1.0f, 1.0f)) * degrees;
    if (std::abs(axes[2].y) < 0.99999f) {
        rotation.y = std::atan2(axes[2].x, axes[2].z) * degrees;
        rotation.z = std::atan2(axes[0].y, axes[1].y) * degrees;
    } else {
        // Looking straight up or down, y and z turn about the same line and only their sum or
        // difference is known. Y takes it all: x 90, y 30, z 10 comes back as 90, 20, 0.
        rotation.y = std::atan2(-axes[0].z, axes[0].x) * degrees;
        rotation.z = 0;
    }
}

Matrix Inverse(Matrix matrix) {
    const auto length = [&](int axis) { return glm::length(Vector3(matrix[axis])); };
    // Noted before any column is replaced, so that a filled-in axis doesn't pass for an original
    // one.
    const bool flat[] = {length(0) == 0, length(1) == 0, length(2) == 0};
    for (int axis = 0; axis < 3; ++axis) {
        if (!flat[axis]) continue;
        const int next = (axis + 1) % 3, last = (axis + 2) % 3;
        Vector3 direction;
        if (!flat[next] && !flat[last]) {
            // A single flat axis gets the unit normal of the other two. Scaled by (2, 2, 0), the
            // matrix is inverted as if by (2, 2, 1).
            direction = glm::normalize(glm::cross(Vector3(matrix[next]), Vector3(matrix[last])));
        } else {
            direction[axis] = 1;
        }
        matrix[axis] = Vector4(direction, 0);
    }
    return glm::inverse(matrix);
}

float SmoothDamp(float current, float target, float& speed, float smoothTime, float deltaTime) {
    // The lower limit keeps a smooth time of 0 from dividing by zero.
    const float omega = 2 / std::max(smoothTime, 0.0001f);
    const float x = omega * deltaTime;
    // Comes close to e^-x: a smooth time of 0.5 and a step of 0.1 make x = 0.4 and the decay
    // 0.670.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float change = current - target;
    const float pull = (speed + omega * change) * deltaTime;
    speed = (speed - omega * pull) * decay;
    const float next = target + (change + pull) * decay;
    if ((target > current) == (next > target)) {  // never past it
        // Speed left over would carry the next call beyond the target.
        speed = 0;
        return target;
    }
    return next;
}

Vector3 SmoothDamp(Vector3 current, Vector3 target, Vector3& speed, float smoothTime, float deltaTime) {
    Vector3 next;
    // Each axis is damped by itself and may arrive before the others.
    for (int i = 0; i < 3; ++i) next[i] = SmoothDamp(current[i], target[i], speed[i], smoothTime, deltaTime);
    return next;
}

}  // namespace engine
