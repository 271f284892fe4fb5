#pragma once

#include "engine/draw/Texture.h"

namespace engine {

// Draws what the cameras and canvases of the open scenes show.
class Picture {
public:
    static void Draw();       // on the window, once a frame
    static Pixels Capture();  // the same into memory: a screenshot

private:
    friend class Engine;
    static void Reset();
};

}  // namespace engine
