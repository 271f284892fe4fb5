#pragma once

#include "engine/objects/Component.h"

namespace engine {

// A component that moves things. Animate is called once a frame: after every OnFrame, routine and tween, and before any
// OnLateFrame.
class Animated : public Component {
public:
    float speed = 1;  // 0 holds the pose

protected:
    virtual void Animate(float seconds) = 0;  // of game time, times its speed

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Engine;
    friend class Adverts;
    static void Step();
    static void StepOn(const Object& page);  // only what moves there, in real time
};

}  // namespace engine
