/*
 * Shakes objects around their resting places with a strength and duration that all ECCameraShake
 * components share. A caller only overwrites these two values when it starts, and the components
 * pick them up in their frames. A separate component triggers an animation instead and does not
 * touch them.
 */
#include "battle/effects/ECCameraShake.h"

#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void ECCameraShake::OnCreate() {
    if (!camTransform) camTransform = object();
}

void ECCameraShake::OnEnable() {
    if (camTransform) restPosition_ = camTransform->position;
}

void ECCameraShake::OnDisable() {
    if (camTransform) camTransform->position = restPosition_;
}

void ECCameraShake::OnFrame() {
    if (!camTransform || Time::Delta() == 0) return;  // in a pause it stands still
    const float elapsed = Time::Delta() * decreaseFactor;
    if (shakeDuration > 0) {
        // Starts from the resting place each time, so the offsets do not add up.
        camTransform->position = restPosition_ + Random::InsideUnitSphere() * shakeAmount;
        shakeDuration -= elapsed;
    }
    // Runs down even when the duration is over. With 0.08 and 0.1 at factor 1, the last offset
    // stays for about 0.02 seconds before the object returns.
    if (shakeAmount > 0) {
        shakeAmount -= elapsed;
    } else {
        // The strength ends the shake, too: a duration of 1 with a strength of 0.1 lasts only
        // about 0.1 seconds.
        shakeDuration = shakeAmount = 0;
        camTransform->position = restPosition_;
    }
}

void ECCameraShakeCaller::OnStart() {
    ECCameraShake::shakeDuration = ProjectileShakeDuration;
    ECCameraShake::shakeAmount = ProjectileShakeAmount;
}

void ECCameraShakeProjectile::ShakeCamera() { CamerShakeAnimator->SetTrigger("CameraShakeTrigger"); }

DESCRIBE(ECCameraShake, BASE(Component) FIELDS(camTransform, decreaseFactor))
DESCRIBE(ECCameraShakeCaller, BASE(Component) FIELDS(ProjectileShakeDuration, ProjectileShakeAmount))
DESCRIBE(ECCameraShakeProjectile, BASE(Component) FIELDS(CamerShakeAnimator) HANDLERS(ShakeCamera))

}  // namespace game
