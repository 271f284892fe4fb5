#pragma once

namespace game {

// Tells the presses that still mean what was there before from those that answer what has come up by itself, perhaps
// while somebody taps notes.
class EarlyPresses {
public:
    void Restart() { *this = {}; }  // something has come up
    void PassFrame();               // at the end of each frame from then on

    // Whether a press of this frame is one of them. In the first moment, nobody could see it and press it. Who goes on
    // in a rhythm taps notes, perhaps of a slow song, and hasn't seen it yet.
    static constexpr float usualMoment = 0.6f, slowestRhythm = 0.6f;  // real seconds
    bool Include(float moment = usualMoment, float rhythm = slowestRhythm);

private:
    float seenFor_ = 0, quietFor_ = 1;  // real seconds: quiet since the last press, wherever that was
};

}  // namespace game
