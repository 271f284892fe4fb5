/*
 * Keeps a shared list of the canvases that exist and lets one of them watch the screen for all.
 * That one compares the Screen with lastScreen in each frame. On a phone it looks for a turn and
 * for a new safe area, elsewhere only for a new resolution. A change either raises a static event
 * or lays out the safe area of each canvas anew.
 */
#include "ui/CanvasHelper.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {
namespace {

Vector2 Resolution() { return {Screen::Width(), Screen::Height()}; }

}  // namespace

Vector2 CanvasHelper::GetCanvasSize() { return canvasHelpers_.front()->object().Size(); }

// The first canvas with a safe area answers, which need not be the oldest one.
Vector2 CanvasHelper::GetSafeAreaSize() {
    for (const CanvasHelper* each : canvasHelpers_) {
        if (each->safeAreaRect_) return each->safeAreaRect_->Size();
    }
    return GetCanvasSize();
}

void CanvasHelper::OnCreate() {
    canvasHelpers_.push_back(this);
    canvas_ = object().Get<Canvas>();
    Object* const safeArea = object().Find("SafeArea");
    if (safeArea && safeArea->layout) safeAreaRect_ = safeArea;
    // Only the first canvas fills this in; later ones compare with what was seen before them.
    if (!lastScreen) lastScreen = {Screen::GetOrientation(), Resolution(), Screen::SafeArea()};
}

void CanvasHelper::OnStart() { ApplySafeArea(); }

// The list holds bare pointers, so a canvas has to leave it before it is gone.
void CanvasHelper::OnDestroy() { std::erase(canvasHelpers_, this); }

void CanvasHelper::OnFrame() {
    const auto watching = std::ranges::find_if(canvasHelpers_, &Component::IsActive);  // one for all
    if (*watching != this) return;
    if (Screen::IsPhone()) {
        HandleOrientationChange();
        CheckSafeAreaChange();
    } else {
        CheckResolutionChange();
    }
}

void CanvasHelper::HandleOrientationChange() {
    const Orientation now = Screen::GetOrientation();
    const Orientation before = std::exchange(lastScreen->orientation, now);
    if (now == before) return;
    Log::Info("Orientation changed from {0} to {1} at {2}", EnumName(before), EnumName(now), Time::Now());
    // CheckResolutionChange doesn't run on a phone, so the new size is stored here, before the
    // listeners are called.
    lastScreen->resolution = Resolution();
    isLandscape = now == Orientation::LandscapeLeft || now == Orientation::LandscapeRight;
    onOrientationChange.Raise();
}

void CanvasHelper::CheckSafeAreaChange() {
    const Rect now = Screen::SafeArea();
    if (std::exchange(lastScreen->safeArea, now) == now) return;
    for (CanvasHelper* each : canvasHelpers_) each->ApplySafeArea();
}

void CanvasHelper::CheckResolutionChange() {
    const Vector2 now = Resolution();
    if (std::exchange(lastScreen->resolution, now) == now) return;
    isLandscape = now.x > now.y;
    onResolutionChange.Raise();
}

void CanvasHelper::ApplySafeArea() {
    if (!safeAreaRect_) return;
    const Rect safe = Screen::SafeArea();
    const Vector2 whole = canvas_->PixelRect().Size();
    // Anchors are fractions of the canvas: a safe area from y 100 to 1900 on a height of 2000
    // gives 0.05 and 0.95.
    safeAreaRect_->layout->anchorMin = Vector2(safe.x, safe.y) / whole;
    safeAreaRect_->layout->anchorMax = Vector2(safe.x + safe.width, safe.y + safe.height) / whole;
}

DESCRIBE(CanvasHelper, BASE(Component))

}  // namespace game
