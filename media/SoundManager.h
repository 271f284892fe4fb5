#pragma once

#include "core/SingletonComponent.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"

namespace game {

// The switch for everything that plays through the mixer's "Music Volume", and a tick of two sounds.
class SoundManager : public SingletonComponent<SoundManager> {
public:
    Shared<AudioMixer> mainMixer;
    Shared<AudioClip> blip, blop;

    void Sounds(bool on);  // until the next start, which reads the preference "Sound"
    void BitSound();       // one blip, three blops, and so on

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Ref<AudioSource> source_;
    int bitCount_ = 0;
};

}  // namespace game
