#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace engine {

struct Ray {
    Vector3 origin, direction;
};

// Shows the world on the screen, as seen from its object, which looks along its negative z axis.
class Camera : public Component {
public:
    bool orthographic = true;
    float orthographicSize = 6.4f;  // half of the height that it sees, in world units
    float fieldOfView = 60;         // in degrees from bottom to top, when it is not orthographic
    float nearPlane = 0.1f, farPlane = 1000;
    float depth = 0;     // cameras with more of it draw over those with less
    std::string layers;  // the layers that it sees, parted by commas; all when empty
    bool clears = true;  // starts from an empty picture in its background colour
    Color background{0, 0, 0, 1};

    static Camera* Main();  // the active one whose object has the tag "MainCamera", else the first

    float Aspect() const;  // width by height of the screen
    Matrix WorldToClip() const;
    Vector3 ScreenToWorld(Vector2 pixel, float worldZ = 0) const;
    Vector2 WorldToScreen(Vector3 point) const;
    Ray ScreenRay(Vector2 pixel) const;
};

}  // namespace engine
