#pragma once

#include "engine/base/Math.h"
#include "engine/draw/Texture.h"
#include "engine/objects/Ref.h"
#include "engine/time/Routine.h"

namespace engine {

class Object;

// Draws what the cameras and canvases of the open scenes show. Pictures that are still being made are waited for.
class Picture {
public:
    static void Draw();  // on the window, once a frame

    // While a curtain covers the screen, it has to stay in motion: after its first picture nothing is waited for, but
    // left out until it is ready, and all that is loaded is made ready bit by bit. A routine then waits with
    // UntilWhole, and takes the curtain away.
    static void SetCovered(bool covered);
    static Routine UntilWhole();

    // Makes ready what an inactive object will show where it stands, a little in each frame in which this is called.
    // After a few seconds it can appear without a pause.
    static void Expect(Ref<Object> hidden);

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
