#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

struct Touch {
    int index = 0;  // the finger, as long as it is down; the mouse is 0
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;  // in pixels from the lower left corner of the screen
    float age = 0;     // real seconds between the moment when it happened and this frame

    bool IsLifted() const { return phase == TouchPhase::Ended || phase == TouchPhase::Canceled; }
};

struct Wheel {
    Vector2 position;   // of the mouse, as that of a touch
    float notches = 0;  // away from the player; negative towards them
};

// What fingers, mouse and keys do in the running frame.
class Input {
public:
    // Every finger that is down or was just lifted, in the order in which they came down. The mouse is a finger, and so
    // is a key that plays a lane, so that whoever reads touches needs nothing else.
    static std::span<const Touch> Touches();

    // The primary pointer: the finger that has been down longest. When it is lifted, the next one comes down in its
    // place.
    static bool IsPointerDown();  // came down in this frame
    static bool IsPointerHeld();
    static Vector2 PointerPosition();

    static const Wheel& MouseWheel();  // how far it was rolled in this frame

    // Keys by their names: "A", "0", "Up", "Left", "Escape" (also a phone's back key).
    static bool IsKeyDown(std::string_view key);  // in this frame
    static bool IsKeyHeld(std::string_view key);

    // What was written in this frame; "\b" is the backspace key, "\n" return. "\x1b" is Escape, which is no key for
    // others while somebody writes.
    static const std::string& TypedText();
    static const std::string& PastedText();  // with Ctrl+V

    // The path of a file that was dropped on the window in this frame; else empty. Of several, the last one.
    static const std::string& DroppedFile();

    // The stick of a game controller, or the arrow keys: -1 to 1 each, x to the right and y up.
    static Vector2 Stick();

    // Lets D F J K, and also the arrows Left Down Up Right, act as fingers held on these points of the screen. With
    // eight points the arrows have the last four to themselves, for a second player. Call it in every frame in which
    // this is to hold: a frame without the call cancels the fingers of keys. A key that is held when the lanes come
    // (back) is a finger that rests there.
    static void PlayLanes(std::span<const Vector2> points);
    static bool IsKey(const Touch& finger);  // that plays a lane

    // Plays the touches and keys of a file; TouchScript.h says how it is written. Throws when it can't be read.
    static void PlayScript(const std::string& file);

    // For devices, scripts and tests to report what happens; the next frame shows it. A finger that began and ended
    // between two frames is seen in both phases, one frame each.
    static void FeedTouch(int finger, TouchPhase phase, Vector2 position, float age = 0);
    static void FeedKey(std::string_view key, bool down, float age = 0);
    static void FeedWheel(Vector2 position, float notches);
    static void FeedText(std::string_view text);
    static void FeedPaste(std::string_view text);
    static void FeedFile(std::string_view path);
    static void FeedStick(Vector2 stick);
    static void CancelAll();  // when the window loses the keyboard: cancels all touches and releases all keys

private:
    friend class Engine;
    static void NextFrame();
    static void Reset();
};

}  // namespace engine
