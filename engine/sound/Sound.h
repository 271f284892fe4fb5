#pragma once

#include <span>

namespace engine {

class AudioSource;

// The device on which all sources sound. Where there is none, the game plays on in silence, and in time.
class Sound {
public:
    // What a headless engine sounded like in the last frame: left and right in turn, `sampleRate` of each a second.
    static std::span<const float> Heard();
    static constexpr int sampleRate = 48000;

    static void Pause(bool paused);  // everything, while the application is in the background

private:
    friend class AudioClip;
    friend class AudioSource;
    friend class Engine;
    friend class Voice;
    static void Open(bool headless);
    static void Close();
    static void Advance(float seconds);  // before anybody asks for a position
    static void Update();                // after everybody has had a word: starts and changes together what is due
    static void Add(AudioSource& source);
    static void Remove(AudioSource& source);
    static int Device();  // counts them: a buffer belongs to one
    static bool IsLost();
};

}  // namespace engine
