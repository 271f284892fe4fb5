/*
 * Compares the shape of the screen with that of the design, once at creation and then in each
 * frame unless on a phone.
 */
#include "ui/CanvasScaleMatchModifier.h"

#include "engine/objects/Describe.h"
#include "engine/window/Screen.h"

namespace game {

void CanvasScaleMatchModifier::OnCreate() {
    canvasScaler_ = object().Get<Canvas>();
    UpdateScaleFactor();
}

void CanvasScaleMatchModifier::OnFrame() {
    if (!Screen::IsPhone()) UpdateScaleFactor();
}

void CanvasScaleMatchModifier::UpdateScaleFactor() {
    const Vector2 screen = GetScreenSize();
    const float height = screen.y * ReferenceResolution.x / screen.x;  // of the screen, in units of the design
    // 1920 x 1080 gives 360 units, less than the design needs, so the height decides; 1080 x 2400
    // gives about 1422, so the width does.
    canvasScaler_->match = height < ReferenceResolution.y ? 1 : 0;
}

Vector2 CanvasScaleMatchModifier::GetScreenSize() { return {Screen::Width(), Screen::Height()}; }

DESCRIBE(CanvasScaleMatchModifier, BASE(Component) FIELDS(ReferenceResolution))

}  // namespace game
