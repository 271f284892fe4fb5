#pragma once

#include "engine/base/Math.h"

namespace engine {

enum class Orientation { Portrait = 1, LandscapeLeft = 3 };  // stored and sent as these numbers

// The area that the game draws on, in pixels. y goes up, like everywhere.
class Screen {
public:
    static int Width();
    static int Height();
    static Rect SafeArea();  // without notches and rounded corners

    static Orientation GetOrientation();
    static void SetOrientation(Orientation orientation);  // a window on a desktop turns its size round

    // As if the game ran on a phone with these borders; layout code then takes its phone branch.
    static void SimulateDevice(float left, float bottom, float right, float top);
    static bool IsPhone();
};

}  // namespace engine
