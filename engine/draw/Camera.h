#pragma once

#include <span>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/draw/Texture.h"
#include "engine/objects/Component.h"

namespace engine {

struct Ray {
    Vector3 origin, direction;
};

// Shows the world on the screen, as seen from its object: x goes to the right, y up, and z away into the picture.
class Camera : public Component {
public:
    bool orthographic = true;       // things look equally large at every distance
    float orthographicSize = 6.4f;  // half of the height that it then sees, in world units
    float fieldOfView = 60;         // if not orthographic: degrees from the lower to the upper edge
    float minAspect = 0;            // a screen that is narrower for its height sees more height, not less width
    float nearPlane = 0.1f, farPlane = 1000;  // if not orthographic: what is nearer or farther is not seen
    float fadeStart = 0, fadeEnd = 0;         // if not orthographic: from there on things fade, until they are gone
    Rect part{0, 0, 1, 1};                    // that it fills of the screen, in shares from the lower left corner
    float depth = 0;                          // cameras with a higher one draw over those with a lower one
    std::string layers;                       // names of the layers that it sees, separated by commas; all when empty
    bool clears = true;                       // covers what earlier cameras drew with its background colour
    Color background{0, 0, 0, 1};
    Shared<Texture> backdrop;  // behind everything, as large as it fits undistorted; a video, for example

    static Camera* Main();  // the one whose object has the tag "MainCamera", else the first
    static std::span<Camera* const> Active();

    float Aspect() const;  // width by height of its part of the screen
    Matrix WorldToClip() const;
    Vector3 ScreenToWorld(Vector2 pixel, float worldZ = 0) const;
    Vector2 WorldToScreen(Vector3 point) const;
    Ray ScreenRay(Vector2 pixel) const;  // from the camera through the pixel

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Matrix Eye() const;
    float HalfHeight() const;  // that it sees, in the distance 1 if it is not orthographic
};

}  // namespace engine
