#pragma once

#include <limits>

#include "engine/sound/AudioClip.h"
#include "engine/sound/Playhead.h"

namespace engine {

// One clip that an AudioSource plays. It has an OpenAL source only while it sounds; a new one starts where the last was
// heard to stop, whether that was a pause, a move or a lost device.
class Voice {
public:
    explicit Voice(Shared<AudioClip> clip) : clip_(std::move(clip)) {}
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;
    ~Voice() { Silence(); }

    const Shared<AudioClip>& Clip() const { return clip_; }
    double Position() const { return position_; }
    bool IsPlaying() const { return playing_; }
    bool HasEnded() const { return ended_; }

    void Play();
    void Pause();
    void MoveTo(double seconds);
    void EndAt(double seconds) { end_ = seconds; }

    // --- What the frame calls, through Sound
    struct Manner {
        float gain, pitch;
        bool loop;
        bool operator==(const Manner&) const = default;
    };
    bool Prepare(const Manner& manner);  // true when its OpenAL source is to be started now
    unsigned Source() const { return source_; }
    void ReadDevice();      // how far it is mixed
    void Hear(double now);  // on the device's clock
    void Silence();         // until it is prepared again

private:
    Shared<AudioClip> clip_;
    double position_ = 0;
    double end_ = std::numeric_limits<double>::infinity();
    bool playing_ = false, ended_ = false;

    unsigned source_ = 0;
    Manner manner_{};
    Playhead playhead_;
    double lap_ = 0;    // where this repetition of a loop began, in seconds since the first
    double mixed_ = 0;  // in the same seconds
    bool mixedToEnd_ = false;
};

}  // namespace engine
