#pragma once

union SDL_Event;

namespace engine {

struct EngineOptions;

// The system's window with its OpenGL ES context, and the events that come through it. In a headless engine the
// context draws into memory, and is only made when a picture is taken.
class Window {
public:
    static void Open(const EngineOptions& options);
    static void Close();

    // Returns when no other window is in front any more; false when one has only uncovered this one, and left it
    // without its picture.
    static bool WaitForPlayer();
    static void ReadEvents();   // touches, keys, size changes, pause and quit
    static void MakeCurrent();  // before any OpenGL call
    // What was drawn in this frame. Waits until the next one may begin: at rest, a tenth of a second, or until the
    // player does something.
    static void Show(bool isAtRest);
    static bool IsHeadless();
    static void ShowKeyboard(bool shown);  // a phone's own, for writing; at a desk, keys write only meanwhile
    static bool IsKeyboardShown();

private:
    friend class Screen;
    static bool Turn();  // makes its height the width, as far as the display has room; false when it can't
    static void Read(SDL_Event& event);
    static void FollowSize();
    static void KeepGivenSize();
};

}  // namespace engine
