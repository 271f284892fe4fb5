#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

struct Touch {
    int index = 0;  // the finger, as long as it is down; the mouse is 0
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;  // in pixels from the lower left corner of the screen
};

// What fingers, mouse and keys do in the running frame.
class Input {
public:
    static std::span<const Touch> Touches();
    static bool HasTouchScreen();

    // The primary pointer: the first finger, or the mouse.
    static bool IsPointerDown();  // went down in this frame
    static bool IsPointerHeld();
    static bool IsPointerUp();  // was lifted in this frame
    static Vector2 PointerPosition();

    // Keys by their names: "A", "0", "Up", "Left", "Escape" (also a phone's back key).
    static bool IsKeyDown(std::string_view key);  // in this frame
    static bool IsKeyHeld(std::string_view key);

    // What was written in this frame; "\b" is the backspace key, "\n" return.
    static const std::string& TypedText();

    // What the window, a script or a test reports; it is seen from the next frame on. A finger that began and ended
    // between two frames is seen in both phases, one frame each.
    static void FeedTouch(int finger, TouchPhase phase, Vector2 position);
    static void FeedKey(std::string_view key, bool down);
    static void FeedText(std::string_view text);

private:
    friend class Engine;
    static void NextFrame();
    static void Reset();
};

}  // namespace engine
