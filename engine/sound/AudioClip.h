#pragma once

#include <cstddef>
#include <cstdint>
#include <future>
#include <span>
#include <string>
#include <vector>

#include "engine/objects/Asset.h"

namespace engine {

// A sound, decoded and whole in memory.
class AudioClip : public Asset {
public:
    // Samples of one channel, or of left and right in turn.
    AudioClip(std::vector<std::int16_t> samples, int channels, int sampleRate);
    ~AudioClip() override;

    // The bytes of an mp3, ogg or wav file. A broken one is logged and gives null. Works on any thread.
    static Shared<AudioClip> Decode(std::span<const std::byte> file, const std::string& name);
    // The same, but a worker decodes it: who needs its samples or length early waits.
    static Shared<AudioClip> FromFile(const std::string& path);

    bool IsDecoded() const;
    double Length() const;  // seconds
    int Channels() const { return channels_; }
    int SampleRate() const { return sampleRate_; }
    std::span<const std::int16_t> Samples() const { return samples_.get(); }

    // Hands it to the sound device, which takes some time for a whole song: else its first start has to wait for that.
    void Prepare() const { Buffer(); }

    // Frees the memory while others may still hold the clip. From then on it is empty and silent.
    void Unload();

private:
    friend class Voice;
    using Decoded = std::shared_future<std::vector<std::int16_t>>;

    AudioClip(Decoded samples, int channels, int sampleRate);
    unsigned Buffer() const;  // the OpenAL buffer, made when the clip first sounds

    Decoded samples_;
    int channels_, sampleRate_;
    mutable unsigned buffer_ = 0;
    mutable int device_ = 0;  // the Sound::Device() that the buffer belongs to
};

}  // namespace engine
