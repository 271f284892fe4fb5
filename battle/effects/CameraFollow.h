#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Follows a thing softly, always at the distance that it has at the beginning.
class CameraFollow : public Component {
public:
    Ref<Object> target;
    float smoothDamp = 0.5f;  // about how many seconds it stays behind

protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Vector3 offset_, velocity_;
};

}  // namespace game
