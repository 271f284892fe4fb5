#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/interface/Lens.h"
#include "engine/objects/Object.h"

namespace engine {

// Lays out and draws everything below its object on the screen. Its own rectangle is the whole screen, measured so that
// all of a design of `referenceSize` is seen. Its colour is laid over all that is on it. A canvas on another one keeps
// its own rectangle.
class Canvas : public Plane, public Lens {
public:
    Vector2 referenceSize{720, 1280};
    float match = -1;          // from 0, the width alone decides about the measure, to 1, the height alone
    Ref<Camera> camera;        // drawn among the things that this camera sees; over everything when absent
    float planeDistance = 10;  // from that camera

    float ScaleFactor() const;                   // pixels of the screen for one unit of the canvas
    Rect PixelRect() const;                      // its part of the screen: all of it
    Vector3 ScreenToWorld(Vector2 pixel) const;  // the point of the canvas that is seen there

    // Fits all canvases to the screen and arranges what is on them, at once. Every frame does it before it is drawn.
    static void UpdateAll();

    static std::vector<Canvas*> FromTopToBottom();  // as they lie over each other

    const Camera* SeenBy() const override { return camera.Get(); }
    void Draw(Painter& painter, const Matrix& place) override;
    void Apply(View& view, const Painter& painter) const override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    static bool ArrangeOnce();
    bool IsOnAnother() const;
    void Fit();
};

}  // namespace engine
