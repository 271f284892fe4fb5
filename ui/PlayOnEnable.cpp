#include "ui/PlayOnEnable.h"

#include "engine/draw/Particles.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"

namespace game {

void PlayOnEnable::OnEnable() {
    if (auto particles = object().Get<Particles>()) particles->Play();
    if (!soundFx.empty()) AudioManager2::Instance().PlaySFX(soundFx);
}

DESCRIBE(PlayOnEnable, BASE(Component) FIELDS(soundFx))

}  // namespace game
