#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

// Plays touches, keys and dropped files that are written in a text file:
//
//     # seconds   what happens
//     1.5         tap 0.5 0.2                        a place: shares of the screen from its lower left corner
//     +0.5        tap 0.5 0.2 for 2                  half a second after the one above, and held
//     4           drag 0.2 0.5 to 0.8 0.5 for 0.3
//     4           key D for 0.5                      at the same time, with another finger
//     6           drop /home/me/my song.ogg          on the window
class TouchScript {
public:
    explicit TouchScript(const std::string& file);  // throws "file:line: …" when a line is not understood

    void Play(float seconds);  // the next so many seconds

private:
    struct Gesture {
        double start = 0;
        float length = 0.05f;
        std::string key;   // empty for a finger, which moves
        std::string file;  // that is dropped; else empty
        Vector2 from, to;
        int finger = 0;
        enum { Coming, Down, Done } state = Coming;
    };

    Gesture Read(const std::string& line) const;
    void Play(Gesture& gesture) const;

    std::vector<Gesture> gestures_;  // in the order of the file
    double now_ = 0;
};

}  // namespace engine
