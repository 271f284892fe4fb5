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

// Plays a clip, and one-shots over it. Whatever is started, moved or given another speed in one frame changes at the
// same sample: two sources that are treated alike stay together.
class AudioSource : public Component {
public:
    Shared<AudioClip> clip;  // another one ends the old one
    float volume = 1;        // from 0 to 1
    float pitch = 1;         // the speed: 2 is twice as fast and an octave higher
    bool loop = false;
    bool playOnEnable = false;
    Shared<AudioMixer> mixer;  // none: as loud as it is
    std::string channel;       // of the mixer

    // Goes on from the position, or from the start after the end. Nothing without a clip, or while inactive.
    void Play();
    void Pause();
    void Stop();  // and back to the start
    void PlayOneShot(const Shared<AudioClip>& sound);
    bool IsPlaying() const;  // also while a one-shot does

    // The second of the clip that is heard in this frame, exact to the sample. It runs on evenly while the clip plays,
    // stands still while it is paused, and stays at the clip's length when that has ended.
    double Position() const;
    void SetPosition(double seconds);
    void EndAt(double seconds);  // unless it is moved or stopped on the way

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Sound;
    void Prepare(std::vector<Voice*>& starting);  // hands its fields on, and names the voices to start
    void Hear(double now);
    void Silence();
    const Voice* Own() const;  // that of the clip, once it was played or moved
    Voice& MakeOwn();

    std::optional<Voice> own_;
    std::list<Voice> oneShots_;
};

}  // namespace engine
