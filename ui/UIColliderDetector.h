#pragma once

#include <vector>

#include "core/Singleton.h"
#include "engine/physics/Collider.h"
#include "ui/ColliderDetector.h"

namespace game {

// Waits for things on a canvas whose colliders begin to overlap its own.
class UIColliderDetector : public Detector {
public:
    void Meet(UIColliderDetector& other);  // at every fixed step, wherever the other one is

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Ref<Collider> boxCollider_;
    std::vector<Ref<UIColliderDetector>> otherColliders_;  // those that overlap it
};

// Lets all of them meet one another.
class UIColliderDetectorManager : public Singleton<UIColliderDetectorManager> {
public:
    void RegistorDetector(UIColliderDetector& detector) { detectors_.push_back(detector); }
    void UnRegistorDetector(UIColliderDetector& detector) { std::erase(detectors_, &detector); }

protected:
    void OnFixedStep() override;

private:
    std::vector<Ref<UIColliderDetector>> detectors_;
};

}  // namespace game
