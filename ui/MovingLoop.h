#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Lets its object sway from side to side, about the middle of the world.
class MovingLoop : public Component {
public:
    float range = 3;  // to each side
    float speed = 2;  // radians a second; by lot, it begins to the left or to the right
    float phase = 0;  // seconds that it is ahead, drawn anew whenever it is enabled

protected:
    void OnEnable() override;
    void OnFrame() override;

    virtual void MoveTo(float x);
};

// The same about the middle of its parent, or about its anchors: for the interface, and for what stands on a stage.
class MovingLopUI : public MovingLoop {
protected:
    void MoveTo(float x) override { object().position.x = x; }
};

}  // namespace game
