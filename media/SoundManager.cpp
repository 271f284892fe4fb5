#include "media/SoundManager.h"

#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"

namespace game {

void SoundManager::OnCreate() {
    if (CheckSingleInstance()) source_ = object().Add<AudioSource>();
}

void SoundManager::OnStart() { Sounds(Preferences::GetInt("Sound", 1) == 1); }

void SoundManager::Sounds(bool on) {
    if (mainMixer) mainMixer->SetVolume("Music Volume", on ? 0 : -80);
}

void SoundManager::BitSound() {
    source_->PlayOneShot(bitCount_ == 0 ? blip : blop);
    bitCount_ = (bitCount_ + 1) % 4;
}

DESCRIBE(SoundManager, BASE(Component) FIELDS(mainMixer, blip, blop) HANDLERS(Sounds, BitSound))

}  // namespace game
