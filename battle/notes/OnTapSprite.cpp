#include "battle/notes/OnTapSprite.h"

#include <algorithm>

#include "battle/GameController.h"
#include "engine/objects/Describe.h"
#include "engine/physics/Physics.h"
#include "engine/services/Haptics.h"
#include "engine/time/Time.h"

namespace game {

bool OnTapSprite::WillTake(const Touch& touch) {
    return std::ranges::any_of(Physics::CastFromScreen(touch.position), [](const RayHit& hit) {
        const auto sprite = hit.collider->object().Get<OnTapSprite>();
        return sprite && sprite->IsActive() && sprite->isPreventTouchNoteBehide;
    });
}

void OnTapSprite::OnFrame() {
    if (finger_ && !IsStillPressed()) {
        finger_.reset();
        TapUp();
    }
    if (finger_ || Time::Scale() == 0) return;  // the pause screen lies over it
    for (const Touch& touch : Input::Touches()) {
        if (touch.phase != TouchPhase::Began || !IsUnder(touch)) continue;
        finger_ = touch.index;
        TapDown();
        return;
    }
}

bool OnTapSprite::IsStillPressed() const {
    const auto touches = Input::Touches();
    const auto touch = std::ranges::find(touches, *finger_, &Touch::index);
    if (touch == touches.end()) return false;  // it was cancelled
    switch (touch->phase) {
        case TouchPhase::Began:  // cancelled, and already down again
        case TouchPhase::Ended:
            return false;
        case TouchPhase::Canceled:
            return true;
        default:
            return IsUnder(*touch);
    }
}

bool OnTapSprite::IsUnder(const Touch& touch) const {
    return std::ranges::any_of(Physics::CastFromScreen(touch.position),
                               [this](const RayHit& hit) { return &hit.collider->object() == &object(); });
}

void OnTapSprite::TapDown() {
    onTap.Raise();
    if (messageObject) messageObject->Send("OnTapSpriteDown", Ref<Object>(object()));
    if (GameController::THIS && isPreventTouchNoteBehide) {
        GameController::THIS->touches.PushObjectPreventTouchDown(&object());
        GameController::THIS->touches.PushObjectPreventTouchUp(&object());
    }
    Haptics::Play(Haptic::MediumImpact);
}

void OnTapSprite::TapUp() {
    onTapUp.Raise();
    if (messageObject) messageObject->Send("OnTapSpriteUp", Ref<Object>(object()));
    if (GameController::THIS) GameController::THIS->touches.RemoveObjectPreventTouchDown(&object());
}

DESCRIBE(OnTapSprite, BASE(Component) FIELDS(onTap, onTapUp, messageObject, isPreventTouchNoteBehide))

}  // namespace game
