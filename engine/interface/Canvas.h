#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/interface/Lens.h"
#include "engine/objects/Object.h"

namespace engine {

// Lays out and draws everything below its object. Its rectangle is the whole screen, in units chosen so that a design
// of `referenceSize` fits on it. The colours of everything on it are multiplied by its own. A canvas that stands on
// another one keeps its own rectangle.
class Canvas : public Surface, public Lens {
public:
    Vector2 referenceSize{720, 1280};
    float match = -1;          // the units follow the screen's width with 0, its height with 1; with -1 the design fits
    Ref<Camera> camera;        // drawn among the things that this camera sees; over everything when absent
    float planeDistance = 10;  // from that camera

    float ScaleFactor() const;                   // pixels of the screen for one unit of the canvas
    Rect PixelRect() const;                      // the part of the screen that it covers: all of it
    Vector3 ScreenToWorld(Vector2 pixel) const;  // the point of the canvas that is seen there

    // Fits all canvases to the screen and lays out what is on them. This happens before every picture; call it to have
    // places and sizes at once.
    static void UpdateAll();
    static void Update(const Object& part);  // lays out only this object and what is on it

    // Those that are seen; the top one is drawn last. Valid until the next call.
    static const std::vector<Canvas*>& FromTopToBottom();

    const Camera* SeenBy() const override { return camera.Get(); }
    void Draw(Painter& painter, const Matrix& place) override;
    void Apply(View& view, const Painter& painter) const override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    bool IsOnAnother() const;
    void Fit();
};

}  // namespace engine
