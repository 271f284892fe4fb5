/*
 * Places fading copies of a subject's picture at regular intervals. An echo is taken from the pool
 * or made when none is idle, given the subject's present place and look, and handed back when its
 * fade ends.
 */
#include "battle/effects/EchoFX.h"

#include "core/settings/SettingController.h"
#include "engine/animation/PosedFigure.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"

namespace game {
namespace {

// A figure goes on moving wherever it is shown.
Shared<Sprite> AsItIsNow(const Shared<Sprite>& sprite) {
    // A figure is copied to freeze its pose; other sprites can be shared.
    const auto figure = std::dynamic_pointer_cast<PosedFigure>(sprite);
    return figure ? std::make_shared<PosedFigure>(*figure) : sprite;
}

}  // namespace

void EchoFX::OnFrame() {
    timer += Time::Delta();
    // The timer runs on while glowing echoes are off, so one comes at once when they are allowed.
    const bool isShown = blend != Blend::Add || SettingController::isFlashLightEnable();
    if (timer <= timeBtwSpawns || !subject || !isShown) return;
    SpawnEcho();
    // Drops the excess: with 0.05 between echoes and frames of 0.02, one comes every 0.06 seconds.
    timer = 0;
}

void EchoFX::SpawnEcho() {
    Object& echo = GetEchoObject();
    echo.SetWorldPosition(subject->WorldPosition());
    echo.scale = subject->scale;
    auto& picture = *echo.Get<SpriteRenderer>();
    // A reused echo has faded out, so its colour must be set anew before the next fade.
    picture.color = colorChange;
    picture.sprite = AsItIsNow(subject->Get<SpriteRenderer>()->sprite);
    Fade(picture, 0, timeExist).Eased(Ease::Linear).Then(*this, [this, &echo] { echoPool.backToCache(echo, false); });
}

Object& EchoFX::GetEchoObject() {
    Object* idle = echoPool.getInCache();
    return idle ? *idle : MakeFirstEcho();
}

// Only of its picture: a copy of everything would move, and leave echoes of its own.
Object& EchoFX::MakeFirstEcho() {
    Object& echo = Object::Create(subject->name + " Echo", subject->Parent());
    auto& picture = echo.Add<SpriteRenderer>();
    CopyPublicFields(*subject->Get<SpriteRenderer>(), picture);
    // After the copying, which would overwrite it. This and the blend are set only here, so
    // existing echoes keep them when the settings change.
    --picture.sortingOrder;
    picture.blend = blend;
    echoPool.addToUsing(echo);
    return echo;
}

DESCRIBE(EchoFX, BASE(Component) FIELDS(timeBtwSpawns, timeExist, colorChange, blend, subject))

}  // namespace game
