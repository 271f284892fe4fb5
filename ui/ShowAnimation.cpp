/*
 * Brings an object in by one share, from 0 for hidden to 1 for shown, which Pose turns into scale,
 * position or alpha. OnCreate records the authored scale and place and hides the object; OnEnable
 * runs the share to 1, HideAnimation back to 0. SHAKE stands apart: it shakes the rotation and
 * leaves the share alone.
 */
#include "ui/ShowAnimation.h"

#include "engine/interface/Image.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {

void ShowAnimation::OnCreate() {
    baseScale_ = object().scale;
    defaultPosition = object().position;
    Pose(0);
}

void ShowAnimation::OnEnable() {
    if (showAnimType == ShowAnimType::SHAKE) {
        // The id ties the shake to this component, which is how OnDisable finds it.
        Shake(object(), &Object::rotation, Vector3(10), timeAnim, {.randomness = 45}).After(delayTime).Id(*this);
    } else {
        MoveTo(1, delayTime);
    }
}

void ShowAnimation::OnDisable() {
    Tweens::Finish(*this);  // so that a shaken object stands straight again
    // Must follow Finish, which can carry an entrance to its end and leave the object shown; from
    // 0 the next activation comes in anew.
    Pose(0);
}

void ShowAnimation::HideAnimation() {
    if (showAnimType != ShowAnimType::SHAKE) MoveTo(0, 0);
}

void ShowAnimation::MoveTo(float shown, float delay) {
    // The new tween sets out from shown_, so hiding at a share of 0.5 goes back from there without
    // a jump. The old one has to go first, or both would set the pose.
    Tweens::Kill(*this);
    Tween(*this, shown_, shown, timeAnim, [this](float share) { Pose(share); }).After(delay);
}

void ShowAnimation::Pose(float shown) {
    shown_ = shown;
    Object& o = object();
    // The distance still to go: with maxHeight 3000 and a share of 0.25, MOVE_FROM_BOTTOM stands
    // 2250 below its place. Each move writes one axis and leaves the other alone.
    const Vector2 away = Vector2(maxWidth, maxHeight) * (1 - shown);
    switch (showAnimType) {
        case ShowAnimType::ZOOM_IN:
            // A multiple of the authored scale: with maxZoom 5, a share of 0.5 gives 3 times that.
            o.scale = baseScale_ * Lerp(maxZoom, 1.0f, shown);
            break;
        case ShowAnimType::ZOOM_OUT:
            o.scale = baseScale_ * Lerp(minZoom, 1.0f, shown);
            break;
        case ShowAnimType::SHAKE:
            break;
        case ShowAnimType::MOVE_FROM_BOTTOM:
            o.position.y = defaultPosition.y - away.y;
            break;
        case ShowAnimType::MOVE_FROM_TOP:
            o.position.y = defaultPosition.y + away.y;
            break;
        case ShowAnimType::MOVE_FROM_LEFT:
            o.position.x = defaultPosition.x - away.x;
            break;
        case ShowAnimType::MOVE_FROM_RIGHT:
            o.position.x = defaultPosition.x + away.x;
            break;
        case ShowAnimType::FADE:
            if (auto image = o.Get<Image>()) image->color.a = shown;
            break;
    }
}

DESCRIBE_ENUM(ShowAnimType,
              MEMBERS(ZOOM_IN, ZOOM_OUT, SHAKE, MOVE_FROM_BOTTOM, MOVE_FROM_TOP, MOVE_FROM_LEFT, MOVE_FROM_RIGHT, FADE))
DESCRIBE(ShowAnimation, BASE(Component) FIELDS(showAnimType, timeAnim, delayTime, maxZoom, minZoom, maxWidth, maxHeight)
                            HANDLERS(HideAnimation))
DESCRIBE(ShowAnimationTranform, BASE(ShowAnimation))

}  // namespace game
