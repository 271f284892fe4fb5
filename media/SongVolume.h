#pragma once

#include "core/Game.h"
#include "engine/sound/AudioSource.h"

namespace game {

// Puts what belongs to a song on its channel of assets/Audio/Mixer.xml. Songs are as loud there as any other music;
// the channel brings them near the menus, whose music plays softly.
void UseSongVolume(AudioSource& source);

}  // namespace game
