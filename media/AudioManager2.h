#pragma once

#include <string>
#include <string_view>

#include "core/SingletonComponent.h"
#include "engine/sound/AudioSource.h"

namespace game {

enum class AudioType { Background = 0, Voice = 1, SFX = 2 };

// All sound but the song that is being played: the music of the menus, effects and voices.
class AudioManager2 : public SingletonComponent<AudioManager2> {
public:
    // --- Music. Temporary music is not what comes back on the menus.
    void PlayBGMusic(std::string_view name);
    void PlayBGMusic(Shared<AudioClip> clip, bool fade);
    void PlayBGMusicTemp(Shared<AudioClip> clip, bool fade);
    void StopBGM();
    void PauseBGM();
    void PlayBGM();
    bool IsPlayingBGM() const;

    // --- Effects and voices. With a volume of -1, that of the settings.
    void PlaySFX(std::string_view name, std::string_view folder = {}, float volume = -1);
    void PlaySFX(Shared<AudioClip> clip, std::string_view folder = {});
    void PlayVoiceClip(std::string_view name);

    // --- Volumes, 0 to 1, which are stored
    void MusicOn(bool on);
    void EffectOn(bool on);
};

}  // namespace game
