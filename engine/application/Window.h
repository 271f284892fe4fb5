#pragma once

#include <string>

namespace engine {

struct EngineOptions;

// The system's window with its OpenGL ES context, and the events that come through it. Without a screen the context
// draws into memory, and is only made when somebody asks for a picture.
class Window {
public:
    static void Open(const EngineOptions& options);
    static void Close();

    static void ReadEvents();   // touches, keys, size changes, pause and quit
    static void MakeCurrent();  // before any OpenGL call
    static void Show();         // what was drawn in this frame
    static bool IsHeadless();

private:
    friend class Screen;
    static void Resize(int width, int height);
};

}  // namespace engine
