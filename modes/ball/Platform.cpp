#include "modes/ball/Platform.h"

#include "core/settings/SettingController.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {

void Platform::Hit(bool perfect) {
    if (!anim) return;
    anim->SetTrigger("Hit");
    if (perfect) anim->SetTrigger("Perfect");
}

void Platform::PlayFailEff() {
    if (!meshRenderer || !SettingController::isFlashLightEnable()) return;
    constexpr float seconds = 0.1f;
    Tweens::Kill(object());
    Sequence().Append(Fade(meshRenderer, 1, seconds)).Append(Fade(meshRenderer, 0, seconds)).Repeat(3).Id(object());
}

void Platform::Reset() {
    if (!meshRenderer) return;
    Tweens::Kill(object());
    meshRenderer->color.a = 0;
}

void Platform::SetSprite(int direction, const Shared<Sprite>& arrow) {
    noteID = direction;
    if (!sprite) return;
    sprite->object().SetActive(true);
    sprite->sprite = arrow;
    const bool standsOnItsFoot = arrow && arrow->pivot.y == 0;
    sprite->object().position = {0, 0.23f, standsOnItsFoot ? -1.6f : 0};
}

void Platform::SetSprite(int direction) {
    const int lane = direction % 4;
    SetSprite(lane, lane < std::ssize(noteSprites) ? noteSprites[static_cast<std::size_t>(lane)] : nullptr);
}

void Platform::HideSprite() {
    noteID = 0;
    if (sprite) sprite->object().SetActive(false);
}

void Platform::SetSpriteColor(float r, float g, float b, float) {
    if (sprite) sprite->color = {r, g, b, sprite->color.a};
}

DESCRIBE(Platform, BASE(Component) FIELDS(anim, noteSprites, sprite, meshRenderer))

}  // namespace game
