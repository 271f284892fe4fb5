#include "media/PlaySoundOnEnable.h"

#include "core/routines/DelayedAction.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"

namespace game {

void PlaySoundOnEnable::OnEnable() {
    if (timeDelay > 0) {
        StartRoutine(DelayedAction::Run(timeDelay, [this] { Play(); }));
    } else {
        Play();
    }
}

void PlaySoundOnEnable::Play() {
    constexpr double longestEffect = 10;  // seconds
    for (const auto& clip : listAudioClip) {
        if (clip && clip->Length() > longestEffect) {
            AudioManager2::Instance().PlayBGMusic(clip, true);
        } else {
            AudioManager2::Instance().PlaySFX(clip);
        }
    }
}

DESCRIBE(PlaySoundOnEnable, BASE(Component) FIELDS(listAudioClip, timeDelay))

}  // namespace game
