#pragma once

#include "core/pool/PoolItemComponent.h"
#include "engine/sound/AudioSource.h"

namespace game {

// One note that sounds, for the PianoSoundController. It fades out after its length, and then goes back to its cache.
class PianoVoice : public PoolItemComponent {
public:
    struct Note {
        Shared<AudioClip> clip;
        float pitch = 1;
        float volume = 1;
        float length = 0;    // seconds of game time until it fades
        float fadeTime = 0;  // seconds
        bool loop = false;
    };
    void Play(const Note& note);
    void Stop();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<AudioSource> source_;
    Note note_;
    float elapsed_ = 0;
    bool isSounding_ = false;
    bool isHeld_ = false;  // while the game stands still
};

}  // namespace game
