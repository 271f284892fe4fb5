#include "engine/sound/AudioClip.h"

#include <sndfile.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <memory>
#include <stdexcept>

#include "engine/base/Log.h"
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

std::int16_t ToSample(float value) {
    if (std::isnan(value)) return 0;  // as broken files have them
    return static_cast<std::int16_t>(std::clamp(value, -1.0f, 1.0f) * 32767);
}

// OpenAL would place a single channel in the room, and play it softer.
std::vector<std::int16_t> ToStereo(std::vector<std::int16_t> samples, int channels) {
    if (channels == 2) return samples;
    std::vector<std::int16_t> both;
    both.reserve(samples.size() * 2);
    for (const std::int16_t sample : samples) both.insert(both.end(), 2, sample);
    return both;
}

class SoundFile {
public:
    explicit SoundFile(std::span<const std::byte> bytes) : memory_{bytes} {
        SF_VIRTUAL_IO reading{Memory::Size, Memory::Seek, Memory::Read, nullptr, Memory::Tell};
        file_.reset(sf_open_virtual(&reading, SFM_READ, &info, &memory_));
        Check();
    }
    // Reads no more of it than is asked for: its length is known in a moment.
    explicit SoundFile(const std::string& path) : file_(sf_open(path.c_str(), SFM_READ, &info)) { Check(); }
    SoundFile(const SoundFile&) = delete;

    std::vector<std::int16_t> ReadStereo() {
        std::vector<std::int16_t> samples;
        const auto hour = static_cast<std::size_t>(3600 * std::min(info.samplerate, 48'000) * info.channels);
        constexpr sf_count_t mostBelieved = 30'000'000;  // a broken file may promise any length
        samples.reserve(static_cast<std::size_t>(std::min(info.frames, mostBelieved) * info.channels));
        std::array<float, 8192> part;  // as floats, since loud mp3 and ogg files go beyond the range of whole numbers
        const sf_count_t most = std::ssize(part) / info.channels;  // whole frames: a file may be cut off inside of one
        while (const sf_count_t frames = sf_readf_float(file_.get(), part.data(), most)) {
            const sf_count_t count = frames * info.channels;
            samples.resize(samples.size() + static_cast<std::size_t>(count));
            std::transform(part.begin(), part.begin() + count, samples.end() - count, ToSample);
            if (samples.size() > hour) throw std::runtime_error("a sound of more than an hour is too long");
        }
        if (samples.empty()) throw std::runtime_error("there is no sound in it");
        samples.shrink_to_fit();
        return ToStereo(std::move(samples), info.channels);
    }

    double Length() const { return static_cast<double>(info.frames) / info.samplerate; }

    SF_INFO info{};

private:
    struct Close {
        void operator()(SNDFILE* file) const { sf_close(file); }
    };

    void Check() const {
        if (!file_) throw std::runtime_error("this is no mp3, ogg or wav file");
        if (info.channels > 2) throw std::runtime_error("a sound has one or two channels");
    }

    Memory memory_;
    std::unique_ptr<SNDFILE, Close> file_;
};

std::shared_future<Shared<const SoundMemory>> Ready(Shared<const SoundMemory> memory) {
    std::promise<Shared<const SoundMemory>> decoded;
    decoded.set_value(std::move(memory));
    return decoded.get_future().share();
}

}  // namespace

AudioClip::AudioClip(std::vector<std::int16_t> samples, int channels, int sampleRate)
    : AudioClip(std::move(samples), channels, sampleRate, std::nullopt) {}

AudioClip::AudioClip(std::vector<std::int16_t> samples, int channels, int sampleRate,
                     std::optional<SoundMemory::Loop> loop)
    : sampleRate_(sampleRate),
      memory_(Ready(std::make_shared<SoundMemory>(ToStereo(std::move(samples), channels), sampleRate, loop))) {}

AudioClip::AudioClip(std::string file) : file_(std::move(file)) { StartDecoding(); }

Shared<AudioClip> AudioClip::Decode(std::span<const std::byte> bytes, const std::string& name) {
    try {
        SoundFile file(bytes);
        auto clip = std::make_shared<AudioClip>(file.ReadStereo(), Channels(), file.info.samplerate);
        clip->name = std::filesystem::path(name).stem().string();
        return clip;
    } catch (const std::exception& error) {
        Log::Exception(name, error);
        return nullptr;
    }
}

Shared<AudioClip> AudioClip::FromFile(const std::string& path) {
    try {
        return Shared<AudioClip>(new AudioClip(path));
    } catch (const std::exception& error) {
        Log::Exception(path, error);
        return nullptr;
    }
}

double AudioClip::LengthOf(const std::string& path) {
    try {
        return SoundFile(path).Length();
    } catch (const std::exception& error) {
        Log::Exception(path, error);
        return 0;
    }
}

void AudioClip::StartDecoding() {
    const SoundFile file(file_);
    sampleRate_ = file.info.samplerate;
    promisedLength_ = file.Length();
    memory_ = Workers::Start([path = file_, rate = sampleRate_]() -> Memory {
                  std::vector<std::int16_t> samples;
                  try {
                      samples = SoundFile(path).ReadStereo();
                  } catch (const std::exception& error) {
                      Log::Exception(path, error);
                  }
                  return std::make_shared<SoundMemory>(std::move(samples), rate);
              }).share();
}

bool AudioClip::IsDecoded() const { return memory_.valid() && Workers::HasFinished(memory_); }

double AudioClip::Length() const {
    return IsDecoded() ? static_cast<double>(Samples().size()) / Channels() / sampleRate_ : promisedLength_;
}

std::span<const std::int16_t> AudioClip::Samples() const {
    return memory_.valid() ? memory_.get()->Samples() : std::span<const std::int16_t>();
}

void AudioClip::Unload() {
    if (!file_.empty()) memory_ = {};
}

void AudioClip::Load() try {
    if (!memory_.valid()) StartDecoding();
} catch (const std::exception& error) {
    Log::Exception(file_, error);
    memory_ = Ready(std::make_shared<SoundMemory>(std::vector<std::int16_t>(), sampleRate_));
}

}  // namespace engine
