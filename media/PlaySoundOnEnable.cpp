#include "media/PlaySoundOnEnable.h"

#include <algorithm>

#include "core/routines/DelayedAction.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"

namespace game {

namespace {

constexpr double longestEffect = 10;  // seconds

bool IsMusic(const Shared<AudioClip>& clip) { return clip && clip->Length() > longestEffect; }

}  // namespace

void PlaySoundOnEnable::OnEnable() {
    if (timeDelay > 0) {
        if (std::ranges::any_of(listAudioClip, IsMusic)) AudioManager2::Instance().PlayBGMusicTemp(nullptr, true);
        StartRoutine(DelayedAction::Run(timeDelay, [this] { Play(); }));
    } else {
        Play();
    }
}

void PlaySoundOnEnable::Play() {
    for (const auto& clip : listAudioClip) {
        if (IsMusic(clip)) {
            AudioManager2::Instance().PlayBGMusic(clip, true);
        } else {
            PlayEffect(clip);
        }
    }
}

// A fanfare ends with its screen, since the next one has music of its own.
void PlaySoundOnEnable::PlayEffect(const Shared<AudioClip>& clip) {
    const AudioManager2& audio = AudioManager2::Instance();
    auto& source = object().GetOrAdd<AudioSource>();
    source.mixer = audio.bgmSource().mixer;
    source.channel = "Effect Volume";
    source.volume = audio.sfxVolume();
    source.PlayOneShot(clip);
}

DESCRIBE(PlaySoundOnEnable, BASE(Component) FIELDS(listAudioClip, timeDelay))

}  // namespace game
