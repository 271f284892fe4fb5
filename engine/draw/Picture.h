#pragma once

#include "engine/base/Math.h"
#include "engine/draw/Texture.h"

namespace engine {

// Draws what the cameras and canvases of the open scenes show.
class Picture {
public:
    static void Draw();  // on the window, once a frame

    // A screenshot of the whole screen, or of a rectangle in its pixels; what lies outside of the screen is
    // transparent. It is drawn anew, so it shows things as they are at this moment. To get what the player sees, take
    // it at the end of the frame.
    static Pixels Capture();
    static Pixels Capture(const Rect& area);

private:
    friend class Engine;
    static void Reset();
};

}  // namespace engine
