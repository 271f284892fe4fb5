#include "media/SongVolume.h"

#include "engine/storage/Resources.h"

namespace game {

void UseSongVolume(AudioSource& source) {
    source.mixer = Resources::Load<AudioMixer>("Audio/Mixer");
    source.channel = "Song Volume";
}

}  // namespace game
