/*
 * Fires the triggers when the object that enters has a ColliderDetector of a kind in otherIDs. The
 * match goes one way: the other one needn't wait for this one.
 */
#include "ui/ColliderDetector.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "engine/physics/Collider.h"

namespace game {

bool Detector::WaitsFor(const Detector& other) const { return std::ranges::count(otherIDs, other.myID) > 0; }

void ColliderDetector::OnTriggerEnter(Collider& other) {
    const auto detector = other.object().Get<ColliderDetector>();
    if (detector && WaitsFor(*detector)) TriggerAll(triggers);
}

DESCRIBE(Detector, BASE(Component) FIELDS(triggers, myID, otherIDs))
DESCRIBE(ColliderDetector, BASE(Detector))

}  // namespace game
