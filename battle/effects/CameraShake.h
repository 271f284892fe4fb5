#pragma once

#include "core/Singleton.h"

namespace game {

// Shakes the camera, the less the longer it takes. In between it holds it at its place.
class CameraShake : public Singleton<CameraShake> {
public:
    Ref<Object> camTransform;  // the main camera, unless another thing is set
    float shakeAmount = 0.7f;  // how far, for each second that is left
    float decreaseFactor = 1;  // how fast the time runs down

    void Shake(float seconds) { secondsLeft_ = seconds; }  // in place of one that still runs

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    float secondsLeft_ = 0;
    Vector3 restPosition_;
};

}  // namespace game
