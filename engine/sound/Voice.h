#pragma once

#include <limits>

#include "engine/sound/AudioClip.h"
#include "engine/sound/Playhead.h"

namespace engine {

// One clip that an AudioSource plays. It has an OpenAL source only while it sounds. After a pause, a move or a change
// of the device it gets a new one, which starts at the position that was heard last.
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

    // Called by Sound in every frame.
    struct Settings {
        float gain, pitch;
        bool loop;
        bool operator==(const Settings&) const = default;
    };
    bool Prepare(const Settings& settings);  // true when its OpenAL source is to be started now
    unsigned Source() const { return source_; }
    void ReadDevice();                // asks how far the clip is mixed
    void UpdatePosition(double now);  // `now` is what is heard, on the device's clock
    void Silence();                   // gives the OpenAL source up, until it is prepared again

    // Sources that were given up fade out, since a wave that is cut off is heard as a click. Called by Sound with the
    // seconds that have passed; infinity ends them at once.
    static void FadeOut(float seconds);

private:
    bool Start();

    Shared<AudioClip> clip_;
    double position_ = 0;
    double end_ = std::numeric_limits<double>::infinity();
    bool playing_ = false, ended_ = false;

    unsigned source_ = 0;
    AudioClip::Memory sounding_;  // what that source plays
    Settings settings_{};
    Playhead playhead_;
    double lap_ = 0;    // seconds played before this repetition of a loop
    double mixed_ = 0;  // seconds mixed so far, all repetitions together
    bool mixedToEnd_ = false;
};

}  // namespace engine
