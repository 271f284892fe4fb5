#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Lets its object wobble again and again, after pauses that are drawn once.
class ShakeRandom : public Component {
public:
    float minTime = 3, maxTime = 6;    // seconds between two shakes
    float timeShake = 1;               // seconds
    Vector3 strengthRotate{0, 0, 70};  // degrees

protected:
    void OnStart() override;
    void OnDestroy() override;
};

}  // namespace game
