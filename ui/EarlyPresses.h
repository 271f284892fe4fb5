#pragma once

namespace game {

// Tells the presses that still mean what was there before from those that answer what has come up by itself, perhaps
// while somebody taps notes.
class EarlyPresses {
public:
    void Restart() { *this = {}; }  // something has come up
    void PassFrame();               // at the end of each frame from then on
    bool Include();                 // whether a press of this frame is one of them

private:
    float seenFor_ = 0, quietFor_ = 1;  // real seconds: quiet since the last press, wherever that was
};

}  // namespace game
