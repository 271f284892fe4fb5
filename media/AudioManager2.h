#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/SingletonComponent.h"
#include "engine/sound/AudioSource.h"

namespace game {

enum class AudioType { Background = 0, Voice = 1, SFX = 2 };

// All sound but the song that is being played: the music of the menus, effects and voices. Clips are asked for by their
// names in assets/Audio; one that isn't there is logged, and nothing changes.
//
// Music plays on the AudioSource beside this component. Effects and voices use its mixer, too. Selection screens bring
// back the last menu music when they open in silence, as they do after a song.
class AudioManager2 : public SingletonComponent<AudioManager2> {
public:
    static constexpr float DEFAULT_VOLUME_VALUE = 0.5f;  // of effects and voices
    static constexpr float DEFAULT_MUSIC_VALUE = 0.3f;

    float musicVolumeScale = 1;  // for moments in which the music steps back

    // --- Music. Clips that already play go on. Without a clip, the music ends.
    void PlayBGMusic(std::string_view name);
    void PlayBGMusic(Shared<AudioClip> clip, bool fade);
    void PlayBGMusicTemp(Shared<AudioClip> clip, bool fade);  // never comes back on the menus
    void StopBGM();
    void MakeRoomForSong();  // ends the music, and frees the memory of the menus' until that comes back
    void PauseBGM();
    void PlayBGM();  // goes on with the clip that is there
    bool IsPlayingBGM() const;
    Shared<AudioClip> GetBgmClip() const;
    AudioSource& bgmSource() const;  // where it plays

    void SetBGMLoop(bool loop);
    void SetBGMLoop(bool loop, float loopStart, float loopEnd);  // plays only this range, in seconds of the clip
    Routine SetRangeBGMMusic(bool loop, float loopStart, float loopEnd);  // the same, for the caller to start

    // --- Effects and voices, each up to six at once; one more cuts the first off. Volumes up to 0 stand for the stored
    // one.
    void PlaySFX(std::string_view name, std::string_view folder = {}, float volume = -1);
    void PlaySFX(Shared<AudioClip> clip, std::string_view folder = {});
    void PlaySFXWith(Object& owner, const Shared<AudioClip>& clip);  // ends with that object; none cuts it off
    void PlayVoiceClip(std::string_view name);
    AudioSource& GetAudioSourceSFX();  // one that is free now
    AudioSource& GetAudioSourceVoice();
    void SetAudioSourceSFXMax(int count) { maxSFXSources_ = count; }
    void SetAudioSourceVoiceMax(int count) { maxVoiceSources_ = count; }

    // --- Volumes from 0 to 1, heard at once and stored
    void ChangeBGMusicVolume(float volume);
    void ChangeSFXVolume(float volume);
    void ChangeVoiceVolume(float volume);
    void ChangeMasterVolume(float volume);  // all three
    void MusicOn(bool on);                  // the default volume, or 0
    void EffectOn(bool on);
    void Mute(bool mute);  // stores zeros; `false` only applies what is stored
    bool IsMute() const;

    float musicVolume() const;
    float sfxVolume() const;
    float voiceVolume() const;
    bool bgmISLOOP() const;
    float AllSoundValue() const;  // kept for whoever wants it: no sound depends on it
    void SetAllSoundValue(float value);

protected:
    void OnCreate() override;

private:
    using Channels = std::vector<Ref<AudioSource>>;

    void SwitchBGM(Shared<AudioClip> clip, bool fade);
    Routine FadeToBGM(Shared<AudioClip> clip);
    void EndFade();
    void SetMusic(Shared<AudioClip> clip);
    void SetMusicVolume(float share);

    void OnSceneLoaded(std::string scene);
    void ResumeLastBGM();

    void PlayEffect(const Shared<AudioClip>& clip, float volume);
    AudioSource& FreeChannel(Channels& channels, int most, float volume);
    void AddChannel(Channels& channels, Object& owner);
    static Shared<AudioClip> LoadClip(AudioType type, std::string_view name, std::string_view folder = {});

    Shared<AudioClip> lastBgmClip_;
    Shared<AudioClip> nextClip_;  // what the running fade leads to
    Routine fade_, resume_, loop_;

    Channels sfxSources_, voiceSources_;
    Channels sfxOfOthers_;  // some of them may be gone
    int maxSFXSources_ = 6, maxVoiceSources_ = 6;
};

}  // namespace game
