#pragma once

#include <optional>
#include <vector>

#include "core/Game.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/Event.h"
#include "engine/window/Screen.h"

namespace game {

// Stands on a canvas, and lays its child "SafeArea" over the part of the screen that no notch or rounded corner covers.
// Also tells everybody when the screen changes.
class CanvasHelper : public Component {
public:
    static inline Event<> onOrientationChange;  // a phone was turned
    static inline Event<> onResolutionChange;   // a window got another size
    static inline bool isLandscape = false;     // since the last of these changes

    // Those of the oldest canvas, in its units. There must be one.
    static Vector2 GetCanvasSize();
    static Vector2 GetSafeAreaSize();

    // What was last seen of the screen; nothing before the first canvas.
    struct ScreenState {
        Orientation orientation;
        Vector2 resolution;
        Rect safeArea;
    };
    static inline std::optional<ScreenState> lastScreen;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void ApplySafeArea();
    static void HandleOrientationChange();
    static void CheckSafeAreaChange();
    static void CheckResolutionChange();

    static inline std::vector<CanvasHelper*> canvasHelpers_;  // the oldest first

    Ref<Canvas> canvas_;
    Ref<Object> safeAreaRect_;
};

}  // namespace game
