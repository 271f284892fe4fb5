#include "ui/PlaySoundTrigger.h"

#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"

namespace game {

void PlaySoundTrigger::Trigger() {
    for (const auto& clip : listAudioClip) AudioManager2::Instance().PlaySFX(clip);
}

DESCRIBE(PlaySoundTrigger, BASE(DoTrigger) FIELDS(listAudioClip))

}  // namespace game
