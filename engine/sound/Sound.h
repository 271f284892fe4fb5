#pragma once

#include <span>

namespace engine {

class AudioSource;

// The sound device that all sources play on. Without one the game is silent, but its sources still keep time; when one
// is there again, they go on where they are.
class Sound {
public:
    // The sound of the last frame of a headless engine: left and right in turn, `sampleRate` of each a second.
    static std::span<const float> Heard();
    static constexpr int sampleRate = 48000;

    static float Delay();            // seconds until a sound that starts now is heard
    static void Pause(bool paused);  // everything, while the application is in the background

private:
    friend class AudioSource;
    friend class Engine;
    friend class Voice;
    static void Open(bool headless);
    static void Close();
    static void Advance(float seconds);  // at the start of a frame: updates all positions
    static void Update();                // at its end: applies what was played, paused and changed, all at once
    static void Add(AudioSource& source);
    static void Remove(AudioSource& source);
    static bool IsLost();
    static bool IsTimeToTry(float seconds);
    static void ChangeDevice();
};

}  // namespace engine
