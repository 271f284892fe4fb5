#include "engine/draw/Camera.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/matrix.hpp>

#include "engine/application/Screen.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"

namespace engine {

Camera* Camera::Main() {
    Camera* first = nullptr;
    for (Camera* camera : Scenes::FindAll<Camera>()) {
        if (!camera->IsEnabled()) continue;
        if (camera->object().tag == "MainCamera") return camera;
        if (!first) first = camera;
    }
    return first;
}

float Camera::Aspect() const { return static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()); }

Matrix Camera::WorldToClip() const {
    Matrix eye = object().ToWorld();
    for (int axis = 0; axis < 3; ++axis) eye[axis] /= glm::length(eye[axis]);  // a camera has no size
    const float height = orthographicSize, width = height * Aspect();
    const Matrix lens = orthographic ? glm::ortho(-width, width, -height, height, nearPlane, farPlane)
                                     : glm::perspective(glm::radians(fieldOfView), Aspect(), nearPlane, farPlane);
    return lens * glm::inverse(eye);
}

Ray Camera::ScreenRay(Vector2 pixel) const {
    const Vector2 clip = pixel / Vector2(Screen::Width(), Screen::Height()) * 2.0f - 1.0f;
    const Matrix back = glm::inverse(WorldToClip());
    const Vector4 nearPoint = back * Vector4(clip, -1, 1), farPoint = back * Vector4(clip, 1, 1);
    const Vector3 origin = Vector3(nearPoint) / nearPoint.w;
    return {origin, glm::normalize(Vector3(farPoint) / farPoint.w - origin)};
}

Vector3 Camera::ScreenToWorld(Vector2 pixel, float worldZ) const {
    const Ray ray = ScreenRay(pixel);
    if (std::abs(ray.direction.z) < 1e-6f) return ray.origin;
    return ray.origin + ray.direction * ((worldZ - ray.origin.z) / ray.direction.z);
}

Vector2 Camera::WorldToScreen(Vector3 point) const {
    const Vector4 clip = WorldToClip() * Vector4(point, 1);
    return (Vector2(clip) / clip.w + 1.0f) / 2.0f * Vector2(Screen::Width(), Screen::Height());
}

DESCRIBE(Camera, BASE(Component) FIELDS(orthographic, orthographicSize, fieldOfView, nearPlane, farPlane, depth, layers,
                                        clears, background))

}  // namespace engine
