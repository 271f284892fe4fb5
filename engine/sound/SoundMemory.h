#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace engine {

// The samples of a clip, left and right in turn. Only the sound device holds them, since those of a song take tens of
// megabytes; when it changes, they move to the next one. Can be made on any thread.
class SoundMemory {
public:
    struct Loop {
        int start, end;  // numbers of samples of one side, the end not included
    };
    SoundMemory(std::vector<std::int16_t> samples, int sampleRate, std::optional<Loop> loop = {});
    SoundMemory(const SoundMemory&) = delete;
    SoundMemory& operator=(const SoundMemory&) = delete;
    ~SoundMemory();

    std::span<const std::int16_t> Samples() const { return samples_; }
    unsigned Buffer() const { return buffer_; }  // for OpenAL sources

    // Called by Sound, after a device was opened and before it is closed.
    static void EnterDevice();
    static void LeaveDevice();

private:
    void Enter();
    void Leave();

    std::vector<std::int16_t> kept_;  // while there is no device
    std::span<const std::int16_t> samples_;
    int sampleRate_;
    std::optional<Loop> loop_;
    unsigned buffer_ = 0;
};

}  // namespace engine
