#include "engine/sound/AudioClip.h"

#include <AL/al.h>
#include <AL/alext.h>
#include <sndfile.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <filesystem>
#include <memory>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/sound/LoopedClip.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "engine/time/Workers.h"

namespace engine {
namespace {

const bool known = Resources::AddKind(typeid(AudioClip), {".ogg", ".mp3", ".wav"}, AudioClip::FromFile);

// Bytes that libsndfile reads like a file.
struct Memory {
    std::span<const std::byte> bytes;
    sf_count_t at = 0;

    static Memory& Of(void* self) { return *static_cast<Memory*>(self); }
    static sf_count_t Size(void* self) { return static_cast<sf_count_t>(Of(self).bytes.size()); }
    static sf_count_t Tell(void* self) { return Of(self).at; }
    static sf_count_t Seek(sf_count_t offset, int from, void* self) {
        const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? Tell(self) : Size(self);
        return Of(self).at = std::clamp<sf_count_t>(start + offset, 0, Size(self));
    }
    static sf_count_t Read(void* to, sf_count_t count, void* self) {
        count = std::min(count, Size(self) - Tell(self));
        std::copy_n(Of(self).bytes.begin() + Tell(self), count, static_cast<std::byte*>(to));
        Of(self).at += count;
        return count;
    }
};

std::int16_t ToSample(float value) { return static_cast<std::int16_t>(std::clamp(value, -1.0f, 1.0f) * 32767); }

class SoundFile {
public:
    explicit SoundFile(std::span<const std::byte> bytes) : memory_{bytes} {
        SF_VIRTUAL_IO reading{Memory::Size, Memory::Seek, Memory::Read, nullptr, Memory::Tell};
        file_.reset(sf_open_virtual(&reading, SFM_READ, &info, &memory_));
        if (!file_) throw std::runtime_error("this is no mp3, ogg or wav file");
        if (info.channels > 2) throw std::runtime_error("a sound has one or two channels");
    }
    SoundFile(const SoundFile&) = delete;

    std::vector<std::int16_t> ReadSamples() {
        std::vector<std::int16_t> samples;
        constexpr sf_count_t mostBelieved = 30'000'000;  // a broken file may promise any length
        samples.reserve(static_cast<std::size_t>(std::min(info.frames, mostBelieved) * info.channels));
        std::array<float, 8192> part;  // as floats, since loud mp3 and ogg files go beyond the range of whole numbers
        while (const sf_count_t count = sf_read_float(file_.get(), part.data(), part.size())) {
            samples.resize(samples.size() + static_cast<std::size_t>(count));
            std::transform(part.begin(), part.begin() + count, samples.end() - count, ToSample);
        }
        if (samples.empty()) throw std::runtime_error("there is no sound in it");
        samples.shrink_to_fit();
        return samples;
    }

    SF_INFO info{};

private:
    struct Close {
        void operator()(SNDFILE* file) const { sf_close(file); }
    };
    Memory memory_;
    std::unique_ptr<SNDFILE, Close> file_;
};

std::shared_future<std::vector<std::int16_t>> Ready(std::vector<std::int16_t> samples) {
    std::promise<std::vector<std::int16_t>> decoded;
    decoded.set_value(std::move(samples));
    return decoded.get_future().share();
}

}  // namespace

AudioClip::AudioClip(std::vector<std::int16_t> samples, int channels, int sampleRate)
    : AudioClip(Ready(std::move(samples)), channels, sampleRate) {}

AudioClip::AudioClip(Decoded samples, int channels, int sampleRate)
    : samples_(std::move(samples)), channels_(channels), sampleRate_(sampleRate) {}

AudioClip::~AudioClip() { Unload(); }

Shared<AudioClip> AudioClip::Decode(std::span<const std::byte> bytes, const std::string& name) {
    try {
        SoundFile file(bytes);
        auto clip = std::make_shared<AudioClip>(file.ReadSamples(), file.info.channels, file.info.samplerate);
        clip->name = std::filesystem::path(name).stem().string();
        return clip;
    } catch (const std::exception& error) {
        Log::Exception(name, error);
        return nullptr;
    }
}

Shared<AudioClip> AudioClip::FromFile(const std::string& path) {
    try {
        const auto bytes = std::make_shared<const std::vector<std::byte>>(Files::ReadBytes(path));
        const auto file = std::make_shared<SoundFile>(*bytes);
        auto decoded = Workers::Start([bytes, file, path] {
            try {
                return file->ReadSamples();
            } catch (const std::exception& error) {
                Log::Exception(path, error);
                return std::vector<std::int16_t>();
            }
        });
        return Shared<AudioClip>(new AudioClip(decoded.share(), file->info.channels, file->info.samplerate));
    } catch (const std::exception& error) {
        Log::Exception(path, error);
        return nullptr;
    }
}

bool AudioClip::IsDecoded() const { return samples_.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
double AudioClip::Length() const { return static_cast<double>(Samples().size()) / channels_ / sampleRate_; }

void AudioClip::Unload() {
    samples_ = Ready({});
    if (!buffer_ || device_ != Sound::Device()) return;
    alDeleteBuffers(1, &buffer_);
    if (!alIsBuffer(buffer_)) buffer_ = 0;  // one that still sounds goes with the clip
}

unsigned AudioClip::Buffer() const {
    if (buffer_ && device_ == Sound::Device()) return buffer_;
    device_ = Sound::Device();
    alGenBuffers(1, &buffer_);
    const auto fill = [&](std::span<const std::int16_t> stereo) {
        alBufferData(buffer_, AL_FORMAT_STEREO16, stereo.data(), static_cast<ALsizei>(stereo.size_bytes()),
                     sampleRate_);
    };
    if (channels_ == 2) {
        fill(Samples());
    } else {  // OpenAL would place a single channel in the room, and play it softer
        std::vector<std::int16_t> both;
        both.reserve(Samples().size() * 2);
        for (const std::int16_t sample : Samples()) both.insert(both.end(), 2, sample);
        fill(both);
    }
    if (const auto* looped = dynamic_cast<const LoopedClip*>(this)) {
        alBufferiv(buffer_, AL_LOOP_POINTS_SOFT, std::array<ALint, 2>{looped->loop.start, looped->loop.end}.data());
    }
    return buffer_;
}

}  // namespace engine
