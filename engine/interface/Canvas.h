#pragma once

#include "engine/draw/Camera.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace engine {

// Lays out everything below its object on the screen. Its own rectangle is the whole screen, measured so that a design
// of `referenceSize` fits: by its width with a `match` of 0, by its height with 1, and between the two otherwise.
class Canvas : public Component {
public:
    Vector2 referenceSize{720, 1280};
    float match = 0.5f;
    int sortingLayer = 0, sortingOrder = 0;  // later ones are drawn, and touched, on top
    Ref<Camera> camera;        // drawn among the things that this camera sees; over everything when absent
    float planeDistance = 10;  // from that camera

    float ScaleFactor() const;  // pixels of the screen for one unit of the canvas
    void Update();              // fits it to the screen at once, not only before the next frame is drawn

    // The point of the screen in the plane of the canvas, in its world.
    Vector3 ScreenToWorld(Vector2 pixel) const;

protected:
    void OnCreate() override { Update(); }
    void OnEnable() override { Update(); }
    void OnLateFrame() override { Update(); }
};

}  // namespace engine
