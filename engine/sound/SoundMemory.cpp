/*
 * Moves the samples of all clips between vectors and OpenAL buffers as devices come and go.
 * `samples_` is the view that readers get, and points at whichever place holds them now. A memory
 * made while a device is open enters it at once, the others when EnterDevice() is called. One
 * mutex covers the list and the flag, so that a clip made on another thread meanwhile enters
 * exactly once.
 */
#include "engine/sound/SoundMemory.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <array>
#include <mutex>

namespace engine {
namespace {

std::mutex changing;
bool hasDevice = false;
std::vector<SoundMemory*> all;

// OpenAL's AL_SOFTX_map_buffer, which its headers don't have yet: where a buffer lies can be read while it is played.
constexpr unsigned readable = 1, readableWhilePlayed = 4;
using Store = void (*)(ALuint buffer, ALenum format, const void* data, ALsizei size, ALsizei rate, unsigned access);
using Map = void* (*)(ALuint buffer, ALsizei offset, ALsizei length, unsigned access);

template <class Function>
Function Extension(const char* name) {
    return reinterpret_cast<Function>(alGetProcAddress(name));
}

}  // namespace

// The view is made from `kept_`, which is declared before it and therefore already filled.
SoundMemory::SoundMemory(std::vector<std::int16_t> samples, int sampleRate, std::optional<Loop> loop)
    : kept_(std::move(samples)), samples_(kept_), sampleRate_(sampleRate), loop_(loop) {
    const std::scoped_lock lock(changing);
    all.push_back(this);
    if (hasDevice) Enter();
}

SoundMemory::~SoundMemory() {
    const std::scoped_lock lock(changing);
    std::erase(all, this);
    if (buffer_) alDeleteBuffers(1, &buffer_);
}

void SoundMemory::EnterDevice() {
    const std::scoped_lock lock(changing);
    for (SoundMemory* memory : all) memory->Enter();
    hasDevice = true;
}

void SoundMemory::LeaveDevice() {
    const std::scoped_lock lock(changing);
    for (SoundMemory* memory : all) memory->Leave();
    hasDevice = false;
}

void SoundMemory::Enter() {
    static const auto store = Extension<Store>("alBufferStorageSOFT");
    static const auto map = Extension<Map>("alMapBufferSOFT");
    const auto size = static_cast<ALsizei>(samples_.size_bytes());
    alGenBuffers(1, &buffer_);
    if (store && map) {
        store(buffer_, AL_FORMAT_STEREO16, samples_.data(), size, sampleRate_, readable | readableWhilePlayed);
    } else {  // it takes a copy of its own
        alBufferData(buffer_, AL_FORMAT_STEREO16, samples_.data(), size, sampleRate_);
    }
    if (loop_) alBufferiv(buffer_, AL_LOOP_POINTS_SOFT, std::array<ALint, 2>{loop_->start, loop_->end}.data());
    const void* place = map && !samples_.empty() ? map(buffer_, 0, size, readable | readableWhilePlayed) : nullptr;
    // Without a mapping `samples_` goes on viewing `kept_`, which must then stay.
    if (!place) return;
    samples_ = {static_cast<const std::int16_t*>(place), samples_.size()};
    // An empty vector is assigned because clear() would keep the capacity.
    kept_ = std::vector<std::int16_t>();
}

void SoundMemory::Leave() {
    // Copies before the buffer goes, since the view may lie in it. The new vector is complete
    // before it replaces `kept_`, where the view may lie instead.
    kept_ = std::vector(samples_.begin(), samples_.end());
    samples_ = kept_;
    alDeleteBuffers(1, &buffer_);
    buffer_ = 0;
}

}  // namespace engine
