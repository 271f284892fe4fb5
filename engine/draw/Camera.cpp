#include "engine/draw/Camera.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/window/Screen.h"

namespace engine {
namespace {

std::vector<Camera*> active;

Vector2 ScreenSize() { return {Screen::Width(), Screen::Height()}; }

Camera* MainOf(std::span<Camera* const> cameras) {
    for (Camera* camera : cameras) {
        if (camera->object().tag == "MainCamera") return camera;
    }
    return cameras.empty() ? nullptr : cameras.front();
}

}  // namespace

std::span<Camera* const> Camera::Active() { return active; }

Camera* Camera::Main() {
    if (!active.empty()) return MainOf(active);
    return MainOf(Scenes::FindAll<Camera>());  // a scene's own camera may be created after those who ask for it
}

void Camera::OnEnable() { active.push_back(this); }
void Camera::OnDisable() { std::erase(active, this); }

float Camera::Aspect() const { return ScreenSize().x * part.width / (ScreenSize().y * part.height); }

// Where the camera stands and how it is turned. The scale of its object has no effect.
Matrix Camera::Eye() const {
    Matrix eye = object().ToWorld();
    const Vector3 right = glm::normalize(Vector3(eye[0])), up = glm::normalize(Vector3(eye[1]));
    eye[0] = Vector4(right, 0);
    eye[1] = Vector4(up, 0);
    eye[2] = Vector4(glm::cross(right, up), 0);
    return eye;
}

float Camera::HalfHeight() const {
    if (orthographic) return orthographicSize;
    return std::tan(glm::radians(fieldOfView / 2)) * std::max(minAspect / Aspect(), 1.0f);
}

Matrix Camera::WorldToClip() const {
    const float height = HalfHeight(), width = height * Aspect();
    const Matrix lens = orthographic ? glm::orthoLH(-width, width, -height, height, -farPlane, farPlane)
                                     : glm::perspectiveLH(2 * std::atan(height), Aspect(), nearPlane, farPlane);
    const Vector3 size(part.width, part.height, 1), middle(part.Center() * 2.0f - 1.0f, 0);
    return glm::scale(glm::translate(Matrix(1), middle), size) * lens * glm::inverse(Eye());
}

Ray Camera::ScreenRay(Vector2 pixel) const {
    const float height = HalfHeight();
    const Vector2 share = (pixel / ScreenSize() - Vector2(part.x, part.y)) / part.Size();
    const Vector2 aside = (share * 2.0f - 1.0f) * Vector2(height * Aspect(), height);
    const Matrix eye = Eye();
    if (orthographic) return {Vector3(eye * Vector4(aside, 0, 1)), Vector3(eye[2])};
    return {Vector3(eye[3]), glm::normalize(Vector3(eye * Vector4(aside, 1, 0)))};
}

Vector3 Camera::ScreenToWorld(Vector2 pixel, float worldZ) const {
    const Ray ray = ScreenRay(pixel);
    if (std::abs(ray.direction.z) < 1e-6f) return ray.origin;
    return ray.origin + ray.direction * ((worldZ - ray.origin.z) / ray.direction.z);
}

Vector2 Camera::WorldToScreen(Vector3 point) const {
    const Vector4 clip = WorldToClip() * Vector4(point, 1);
    return (Vector2(clip) / clip.w + 1.0f) / 2.0f * ScreenSize();
}

DESCRIBE(Camera, BASE(Component) FIELDS(orthographic, orthographicSize, fieldOfView, minAspect, nearPlane, farPlane,
                                        fadeStart, fadeEnd, part, depth, layers, clears, background, backdrop))

}  // namespace engine
