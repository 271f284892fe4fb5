/*
 * Keeps an object at a fixed offset from its target, moving it there smoothly in late frames.
 */
#include "battle/effects/CameraFollow.h"

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void CameraFollow::OnCreate() {
    // Measured once, here. velocity_ in turn must last between frames, since the smoothing
    // continues from it.
    if (target) offset_ = object().WorldPosition() - target->WorldPosition();
}

void CameraFollow::OnLateFrame() {
    if (!target) return;
    const Vector3 wanted = target->WorldPosition() + offset_;
    object().SetWorldPosition(SmoothDamp(object().WorldPosition(), wanted, velocity_, smoothDamp, Time::Delta()));
}

DESCRIBE(CameraFollow, BASE(Component) FIELDS(target, smoothDamp))

}  // namespace game
