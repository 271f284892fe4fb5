#pragma once

#include <string>
#include <vector>

#include "ui/DoTrigger.h"

namespace game {

// What sets something off when others of certain kinds come upon it.
class Detector : public Component {
public:
    std::vector<Ref<DoTrigger>> triggers;
    std::string myID;                   // its own kind
    std::vector<std::string> otherIDs;  // those that it waits for

    bool WaitsFor(const Detector& other) const;
};

// Waits for objects that enter its collider. One of the two colliders has to be a trigger.
class ColliderDetector : public Detector {
protected:
    void OnTriggerEnter(Collider& other) override;
};

}  // namespace game
