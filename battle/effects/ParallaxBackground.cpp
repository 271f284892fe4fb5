#include "battle/effects/ParallaxBackground.h"

#include "battle/GameController.h"
#include "engine/objects/Describe.h"

namespace game {

void ParallaxBackground::OnStart() {
    if (!GameController::THIS || !GameController::THIS->background) return;
    background = GameController::THIS->background;
    lastBackgroundPosition = background->WorldPosition();
}

void ParallaxBackground::OnLateFrame() {
    if (!background) OnStart();
    if (!background) return;
    const Vector3 now = background->WorldPosition(), way = now - lastBackgroundPosition;
    lastBackgroundPosition = now;
    object().SetWorldPosition(object().WorldPosition() + Vector3(way.x, way.y, 0) * parallaxEffectMultiplier);
}

DESCRIBE(ParallaxBackground, BASE(Component) FIELDS(parallaxEffectMultiplier) HANDLERS(SetValue))

}  // namespace game
