#include "media/PlaySoundOnDisable.h"

#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"

namespace game {

void PlaySoundOnDisable::OnDisable() {
    for (const auto& clip : listAudioClip) AudioManager2::Instance().PlaySFX(clip);
}

DESCRIBE(PlaySoundOnDisable, BASE(Component) FIELDS(listAudioClip))

}  // namespace game
