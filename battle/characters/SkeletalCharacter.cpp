#include "battle/characters/SkeletalCharacter.h"

#include "core/GameConstants.h"
#include "engine/objects/Describe.h"

namespace game {

void SkeletalCharacter::OnCreate() {
    meshRenderer = object().Get<MeshRenderer>();
    if (meshRenderer) meshRenderer->SetEnabled(GameConstants::SHOW_CHARACTERS > 0);
    ShowColor(OwnColor());
}

void SkeletalCharacter::SingLongStart(int direction) {
    Character::SingLongStart(direction);
    isHoldingLong = false;
}

void SkeletalCharacter::MissNote(int direction) {
    Character::MissNote(direction);
    if (!isPlayingSpecial) ShowMiss(colorChangeWhenMiss);
}

void SkeletalCharacter::SetColor(const Shared<ZrbColor>& tint) {
    color = tint;
    ShowColor(OwnColor());
}

DESCRIBE(SkeletalCharacter, BASE(Character))

}  // namespace game
