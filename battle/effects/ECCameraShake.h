#pragma once

#include "core/Game.h"
#include "engine/animation/Animator.h"

namespace game {

// All things with this component shake together, whoever wants it: an effect only needs an ECCameraShakeCaller.
class ECCameraShake : public Component {
public:
    static inline float shakeDuration = 0;   // seconds
    static inline float shakeAmount = 0.7f;  // how far; becomes less by one each second

    Ref<Object> camTransform;  // its own object, unless another is set
    float decreaseFactor = 1;  // how fast both run down

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    Vector3 restPosition_;
};

// Shakes them when it appears.
class ECCameraShakeCaller : public Component {
public:
    float ProjectileShakeDuration = 0.08f;
    float ProjectileShakeAmount = 0.1f;

protected:
    void OnStart() override;
};

// Shakes a camera by an animation: its animator has the trigger "CameraShakeTrigger".
class ECCameraShakeProjectile : public Component {
public:
    Ref<Animator> CamerShakeAnimator;

    void ShakeCamera();
};

}  // namespace game
