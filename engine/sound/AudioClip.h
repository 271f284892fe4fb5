#pragma once

#include <cstddef>
#include <cstdint>
#include <future>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/objects/Asset.h"
#include "engine/sound/SoundMemory.h"

namespace engine {

// A sound, decoded and whole in memory.
class AudioClip : public Asset {
public:
    // Samples of one channel, or of left and right in turn.
    AudioClip(std::vector<std::int16_t> samples, int channels, int sampleRate);

    // The bytes of an mp3, ogg or wav file. A broken one is logged and gives null. Works on any thread.
    static Shared<AudioClip> Decode(std::span<const std::byte> file, const std::string& name);
    // The same, but a worker decodes it: who needs its samples early waits.
    static Shared<AudioClip> FromFile(const std::string& path);
    static double LengthOf(const std::string& path);  // seconds, as such a file says; none of it is decoded

    bool IsDecoded() const;
    double Length() const;  // seconds; before it is decoded, what the file says
    int SampleRate() const { return sampleRate_; }
    std::span<const std::int16_t> Samples() const;  // left and right in turn; waits until they are decoded
    static constexpr int Channels() { return 2; }

    // A clip from a file can give its memory back while others hold it. It is decoded again when it is next played.
    void Unload();
    void Load();

protected:
    AudioClip(std::vector<std::int16_t> samples, int channels, int sampleRate, std::optional<SoundMemory::Loop> loop);

private:
    friend class Voice;
    using Memory = Shared<const SoundMemory>;

    explicit AudioClip(std::string file);
    void StartDecoding();

    std::string file_;  // if it came from one
    int sampleRate_ = 0;
    double promisedLength_ = 0;
    std::shared_future<Memory> memory_;  // none while it is unloaded
};

}  // namespace engine
