#pragma once

#include "core/Game.h"
#include "engine/interface/Canvas.h"

namespace game {

// Decides whether the canvas beside it follows the width of the screen or its height, so that the whole design fits.
// A phone keeps the first decision; a window may change its shape later.
class CanvasScaleMatchModifier : public Component {
public:
    Vector2 ReferenceResolution{640, 1137.7778f};  // the size that the screen was designed for

    void UpdateScaleFactor();
    static Vector2 GetScreenSize();  // pixels

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<Canvas> canvasScaler_;
};

}  // namespace game
