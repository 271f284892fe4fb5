#include "engine/sound/Sound.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <alsa/asoundlib.h>

#include <chrono>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <stdexcept>
#include <vector>

#include "engine/base/Log.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/HeardClock.h"
#include "engine/sound/SoundMemory.h"
#include "engine/sound/Voice.h"
#include "engine/storage/Resources.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
bool rendered = false;  // into memory, as time is stepped: there is no real device
bool paused = false;

constexpr float secondsBetweenTries = 3;  // to find a device, while there is none
float silentSeconds = 0;                  // since the last one

std::vector<AudioSource*> sources;  // the active ones
HeardClock heardClock;
double delay = 0;  // from what is heard to what will be mixed next
std::chrono::steady_clock::time_point lastTime;

double renderedSeconds = 0;
std::int64_t renderedFrames = 0;
std::vector<float> heard;

template <class Function>
Function Extension(const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

bool Use(ALCdevice* opened, const std::vector<ALCint>& attributes) {
    context = opened ? alcCreateContext(opened, attributes.data()) : nullptr;
    if (context) {
        device = opened;
        alcMakeContextCurrent(context);
    } else if (opened) {
        alcCloseDevice(opened);
    }
    return context;
}

void SayNothing(const char*, int, const char*, int, const char*, ...) {}

// The system's own one; null when there is none now. OpenAL chooses once whom it asks. Without a sound server that is
// ALSA, which knows of a later one only if it forgets what it has read.
ALCdevice* FindDevice() {
    snd_config_update_free_global();
    return alcOpenDevice(nullptr);
}

void OpenDevice(ALCdevice* found) {
    heardClock = {};
    delay = 0;
    renderedSeconds = 0;
    renderedFrames = 0;
    silentSeconds = 0;
    rendered = !Use(found, {ALC_HRTF_SOFT, ALC_FALSE, 0});
    if (rendered) {
        if (!Window::IsHeadless()) Log::Warning("There is no sound device: the game stays silent until there is one");
        const auto openMemory = Extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
        if (!Use(openMemory(nullptr), {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
                                       ALC_FREQUENCY, Sound::sampleRate, 0})) {
            throw std::runtime_error("OpenAL can't mix sounds");
        }
    }
    SoundMemory::EnterDevice();
}

void CloseDevice() {
    Voice::FadeOut(std::numeric_limits<float>::infinity());
    SoundMemory::LeaveDevice();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}

void Render(float seconds) {
    static const auto render = Extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    renderedSeconds += seconds;
    const std::int64_t until = std::llround(renderedSeconds * Sound::sampleRate);
    const std::int64_t frames = until - std::exchange(renderedFrames, until);
    heard.resize(static_cast<std::size_t>(frames) * 2);
    render(device, heard.data(), static_cast<ALCsizei>(frames));
}

// The moment that is heard now, on the device's clock.
double Now() {
    static const auto getIntegers = Extension<LPALCGETINTEGER64VSOFT>("alcGetInteger64vSOFT");
    ALCint64SOFT report[2];  // what is mixed, and how much later it is heard
    getIntegers(device, ALC_DEVICE_CLOCK_LATENCY_SOFT, 2, report);
    const double mixed = static_cast<double>(report[0]) / 1e9, latency = static_cast<double>(report[1]) / 1e9;
    if (rendered) return mixed;
    const auto time = std::chrono::steady_clock::now();  // a frame may say less than has really passed
    const std::chrono::duration<double> passed = time - std::exchange(lastTime, time);
    const double now = heardClock.Advance(passed.count(), mixed, latency);
    delay = std::max(0.0, mixed - now);
    return now;
}

}  // namespace

std::span<const float> Sound::Heard() { return heard; }
float Sound::Delay() { return static_cast<float>(delay); }

void Sound::Pause(bool nowPaused) {
    paused = nowPaused;
    if (rendered) return;
    static const auto pause = Extension<LPALCDEVICEPAUSESOFT>("alcDevicePauseSOFT");
    static const auto resume = Extension<LPALCDEVICERESUMESOFT>("alcDeviceResumeSOFT");
    (paused ? pause : resume)(device);
}

void Sound::Open(bool headless) {
    paused = false;
    heard.clear();
    setenv("ALSOFT_CONF", (Resources::Folder() + "/openal.conf").c_str(), false);  // read with the first device
    setenv("ALSOFT_LOGLEVEL", "0", false);  // else each try to find a device writes lines,
    snd_lib_error_set_handler(SayNothing);  // and ALSA ten more
    OpenDevice(headless ? nullptr : FindDevice());
}

void Sound::Close() { CloseDevice(); }

void Sound::Advance(float seconds) {
    heard.clear();
    if (paused) return;
    if (IsLost() || IsTimeToTry(seconds)) ChangeDevice();
    Update();
    if (rendered) Render(seconds);
    Voice::FadeOut(seconds);
    const double now = Now();
    for (AudioSource* source : sources) source->UpdatePosition(now);
}

bool Sound::IsTimeToTry(float seconds) {
    if (!rendered || Window::IsHeadless()) return false;
    silentSeconds += seconds;
    return silentSeconds > secondsBetweenTries;
}

// The headphones were pulled out, or the sound server is back: everything goes on where it was.
void Sound::ChangeDevice() {
    silentSeconds = 0;
    ALCdevice* next = FindDevice();
    if (!next && rendered) return;
    for (AudioSource* source : sources) source->Silence();
    CloseDevice();
    OpenDevice(next);
}

void Sound::Update() {
    static std::vector<Voice*> starting;
    static std::vector<ALuint> handles;
    starting.clear();
    handles.clear();
    alcSuspendContext(context);  // so that the device mixes all of these changes or none
    for (AudioSource* source : sources) source->Prepare(starting);
    Voice::FadeOut(0);
    alcProcessContext(context);
    if (starting.empty()) return;
    for (const Voice* voice : starting) handles.push_back(voice->Source());
    alSourcePlayv(static_cast<ALsizei>(handles.size()), handles.data());
    for (Voice* voice : starting) voice->ReadDevice();
}

void Sound::Add(AudioSource& source) { sources.push_back(&source); }
void Sound::Remove(AudioSource& source) { std::erase(sources, &source); }

bool Sound::IsLost() {
    ALCint connected = ALC_TRUE;
    alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
    return !connected;
}

}  // namespace engine
