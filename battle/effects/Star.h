#pragma once

#include "core/Game.h"
#include "engine/storage/Template.h"

namespace game {

// Is collected by what is tagged "Player" and touches it. Both need solid colliders, and its own is a trigger.
class Star : public Component {
public:
    Shared<Template> collectedEffect;  // is left in its place for three seconds, tilted back

protected:
    void OnTriggerEnter(Collider& other) override;
};

}  // namespace game
