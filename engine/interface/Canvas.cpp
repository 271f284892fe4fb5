#include "engine/interface/Canvas.h"

#include <cmath>

#include "engine/application/Screen.h"
#include "engine/objects/Describe.h"

namespace engine {

float Canvas::ScaleFactor() const {
    const float width = static_cast<float>(Screen::Width()) / referenceSize.x;
    const float height = static_cast<float>(Screen::Height()) / referenceSize.y;
    return std::exp2(Lerp(std::log2(width), std::log2(height), match));  // so that doubling one halves nothing
}

void Canvas::Update() {
    Object& plane = object();
    const float factor = ScaleFactor();
    const Vector2 pixels(Screen::Width(), Screen::Height());
    if (!plane.layout) plane.layout.emplace();
    plane.layout->size = pixels / factor;
    if (!camera) {  // the world of an overlay is the screen in pixels
        plane.position = Vector3(pixels / 2.0f, 0);
        plane.scale = {factor, factor, 1};
        return;
    }
    const Object& eye = camera->object();
    const Vector3 lower = camera->ScreenToWorld({0, 0}, eye.WorldPosition().z + planeDistance);
    const Vector3 upper = camera->ScreenToWorld({0, pixels.y}, eye.WorldPosition().z + planeDistance);
    const float worldPerPixel = (upper.y - lower.y) / pixels.y;
    plane.SetWorldPosition(camera->ScreenToWorld(pixels / 2.0f, eye.WorldPosition().z + planeDistance));
    plane.scale = Vector3(1) * (worldPerPixel * factor);
}

Vector3 Canvas::ScreenToWorld(Vector2 pixel) const {
    return camera ? camera->ScreenToWorld(pixel, object().WorldPosition().z) : Vector3(pixel, 0);
}

DESCRIBE(Canvas, BASE(Component) FIELDS(referenceSize, match, sortingLayer, sortingOrder, camera, planeDistance))

}  // namespace engine
