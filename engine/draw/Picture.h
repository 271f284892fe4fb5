#pragma once

#include "engine/base/Math.h"
#include "engine/draw/Texture.h"

namespace engine {

// Draws what the cameras and canvases of the open scenes show.
class Picture {
public:
    static void Draw();  // on the window, once a frame

    // A screenshot, of the whole or of a rectangle in pixels of the screen; what of that lies outside stays clear. It
    // shows things as they are: once the frame is over, those that the player sees.
    static Pixels Capture();
    static Pixels Capture(const Rect& area);

private:
    friend class Engine;
    static void Reset();
};

}  // namespace engine
