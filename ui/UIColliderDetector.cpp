/*
 * Sets off triggers when the bounds of two detectors begin to overlap. Detectors register with the
 * manager while they are enabled, and at each fixed step it calls Meet for each pair where the
 * first waits for the second. Both orders of a pair are tried, so either side keeps its own list
 * of partners.
 */
#include "ui/UIColliderDetector.h"

#include "engine/objects/Describe.h"

namespace game {

void UIColliderDetector::OnCreate() { boxCollider_ = object().GetOrAdd<Collider>(); }
void UIColliderDetector::OnEnable() { UIColliderDetectorManager::Instance().RegistorDetector(*this); }
void UIColliderDetector::OnDisable() { UIColliderDetectorManager::Instance().UnRegistorDetector(*this); }

void UIColliderDetector::Meet(UIColliderDetector& other) {
    const bool overlaps = boxCollider_->WorldBounds().Overlaps(other.boxCollider_->WorldBounds());
    std::erase_if(otherColliders_, [](const auto& each) { return !each; });
    // Taken out and put back while the overlap lasts, so a partner is listed once. The triggers go
    // off on entry, and again only after a step apart.
    const bool wasThere = std::erase(otherColliders_, &other) > 0;
    if (overlaps) otherColliders_.push_back(other);
    if (overlaps && !wasThere) TriggerAll(triggers);
}

void UIColliderDetectorManager::OnFixedStep() {
    const auto present = detectors_;  // what is set off may switch them on and off
    for (const auto& each : present) {
        for (const auto& other : present) {
            // Asked afresh for each pair, since an earlier Meet in the same step may have switched
            // either one off.
            const bool areThere = each && other && each->IsActive() && other->IsActive();
            if (areThere && each != other && each->WaitsFor(*other)) each->Meet(*other);
        }
    }
}

DESCRIBE(UIColliderDetector, BASE(Detector))
DESCRIBE(UIColliderDetectorManager, BASE(Component))

}  // namespace game
