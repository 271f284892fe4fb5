#pragma once

#include <list>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/Voice.h"

namespace engine {

// Plays a clip, and other sounds once over it. All changes of one frame, on any source, are heard from the same sample
// on: two sources that get the same calls stay together exactly.
class AudioSource : public Component {
public:
    Shared<AudioClip> clip;  // assigning another one stops the old one
    float volume = 1;        // from 0 to 1
    float pitch = 1;         // the speed: 2 is twice as fast and an octave higher
    bool loop = false;
    bool playOnEnable = false;
    Shared<AudioMixer> mixer;  // optional; its channel sets the volume, too
    std::string channel;

    // Goes on from the position, or from the start once the clip has ended. Does nothing without a clip or while
    // inactive.
    void Play();
    void Pause();
    void Stop();                                       // goes back to the start
    void PlayOneShot(const Shared<AudioClip>& sound);  // once, at the same time as the clip
    bool IsPlaying() const;                            // the clip or a one-shot

    // The second of the clip that is heard in this frame, exact to the sample. It runs on evenly while the clip plays,
    // stands still while it is paused, and stays at the clip's length when that has ended.
    double Position() const;
    void SetPosition(double seconds);
    void EndAt(double seconds);  // ends the clip early; forgotten when it is stopped or moved

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Sound;
    void Prepare(std::vector<Voice*>& starting);  // applies the fields, and adds the voices that have to start
    void UpdatePosition(double now);
    void Silence();
    const Voice* ClipVoice() const;  // null before the clip was played or moved
    Voice& MakeClipVoice();

    std::optional<Voice> clipVoice_;  // may still be that of an earlier clip
    std::list<Voice> oneShots_;
};

}  // namespace engine
