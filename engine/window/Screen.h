#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace engine {

enum class Orientation {  // stored and sent as these numbers
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 3,
    LandscapeRight = 4
};

// The area that the game draws on, in pixels. y goes up, like everywhere.
class Screen {
public:
    static int Width();
    static int Height();
    static Rect SafeArea();  // the part that no notch or rounded corner covers

    static Orientation GetOrientation();
    // A window on a desktop turns its size round, unless the player has made it wide.
    static void SetOrientation(Orientation orientation);

    // The frames in a second that the display can show, one for each of its modes; none without a display.
    static std::vector<int> RefreshRates();
    static void SetFrameRate(int frames);  // the most to be shown in a second; -1 for as many as the display shows
    static int FrameRate();

    // As if the game ran on a phone with these borders; layout code then takes its phone branch.
    static void SimulateDevice(float left, float bottom, float right, float top);
    static bool IsPhone();
    static void SetSize(int width, int height);  // the system does so; without a window, anybody can

private:
    friend class Window;
    static void Reset(int width, int height);
};

}  // namespace engine
