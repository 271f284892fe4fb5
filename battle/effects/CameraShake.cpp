/*
 * Moves camTransform at random around a remembered resting place while secondsLeft_ runs down,
 * then holds it there.
 */
#include "battle/effects/CameraShake.h"

#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void CameraShake::OnCreate() {
    if (camTransform) return;
    Log::Warning("[CameraShake] camTransform no assigned! Will be taken the MainCamera's transform.");
    if (Camera* camera = Camera::Main()) camTransform = camera->object();
}

void CameraShake::OnEnable() {
    // Whatever else moves the camera later is undone, since OnFrame works from this place.
    if (camTransform) restPosition_ = camTransform->position;
}

void CameraShake::OnDisable() {
    if (camTransform) camTransform->position = restPosition_;
}

void CameraShake::OnFrame() {
    if (!camTransform || Time::Delta() == 0) return;  // in a pause it stands still
    if (secondsLeft_ > 0) {
        // The range shrinks with the time: with 0.7 and half a second left it is 0.35.
        const Vector3 target = restPosition_ + Random::InsideUnitSphere() * shakeAmount * secondsLeft_;
        // Goes three tenths of the way per frame, which softens the jumps.
        camTransform->position = Lerp(camTransform->position, target, 0.3f);
        secondsLeft_ -= Time::Delta() * decreaseFactor;
    } else {
        camTransform->position = restPosition_;
    }
}

DESCRIBE(CameraShake, BASE(Component) FIELDS(camTransform, shakeAmount, decreaseFactor) HANDLERS(Shake))

}  // namespace game
