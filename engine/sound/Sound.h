#pragma once

#include <span>

namespace engine {

class AudioSource;

// The sound device that all sources play on. Without one the game is silent, but its sources still keep time.
class Sound {
public:
    // The sound of the last frame of a headless engine: left and right in turn, `sampleRate` of each a second.
    static std::span<const float> Heard();
    static constexpr int sampleRate = 48000;

    static float Delay();            // seconds until a sound that starts now is heard
    static void Pause(bool paused);  // everything, while the application is in the background

private:
    friend class AudioClip;
    friend class AudioSource;
    friend class Engine;
    friend class Voice;
    static void Open(bool headless);
    static void Close();
    static void Advance(float seconds);  // at the start of a frame: updates all positions
    static void Update();                // at its end: applies what was played, paused and changed, all at once
    static void Add(AudioSource& source);
    static void Remove(AudioSource& source);
    static int Device();  // the number of the open device: buffers don't outlive theirs
    static bool IsLost();
};

}  // namespace engine
