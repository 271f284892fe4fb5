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
            AudioManager2::Instance().PlaySFXWith(object(), clip);
        }
    }
}

DESCRIBE(PlaySoundOnEnable, BASE(Component) FIELDS(listAudioClip, timeDelay))

}  // namespace game
