#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Shows one of several things by lot, whenever it is told to.
class RandomEnable : public Component {
public:
    std::vector<Ref<Object>> objects;
    std::vector<float> timeDelays;  // seconds, one for each object; 0 for those that have none

    void RandomEnableObject();
    void RandomEnableObjectDelay();  // the others go at once, and it comes after its delay
};

// Shows one of them when it is created, and leaves the others as they are.
class RadomParticles : public Component {
public:
    std::vector<Ref<Object>> gos;

protected:
    void OnCreate() override;
};

}  // namespace game
