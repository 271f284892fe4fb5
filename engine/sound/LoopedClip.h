#pragma once

#include "engine/sound/AudioClip.h"

namespace engine {

// A sound that can go on for as long as it is wanted. A source that loops plays it up to the end of its loop, and from
// then on repeats only that.
class LoopedClip : public AudioClip {
public:
    using Loop = SoundMemory::Loop;

    LoopedClip(std::vector<std::int16_t> samples, int channels, int sampleRate, Loop loop)
        : AudioClip(std::move(samples), channels, sampleRate, loop), loop(loop) {}

    const Loop loop;
};

}  // namespace engine
