#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

enum class ShowAnimType {
    ZOOM_IN = 0,   // from maxZoom times its size
    ZOOM_OUT = 1,  // from minZoom times its size
    SHAKE = 2,
    MOVE_FROM_BOTTOM = 3,  // from maxHeight below its place
    MOVE_FROM_TOP = 4,
    MOVE_FROM_LEFT = 5,  // from maxWidth beside its place
    MOVE_FROM_RIGHT = 6,
    FADE = 7  // only an Image
};

// Lets its object come in whenever it is activated.
class ShowAnimation : public Component {
public:
    ShowAnimType showAnimType = ShowAnimType::ZOOM_OUT;
    float timeAnim = 0.5f;  // seconds
    float delayTime = 0;    // before it comes in
    float maxZoom = 5, minZoom = 0;
    float maxWidth = 3000, maxHeight = 3000;
    Vector2 defaultPosition;  // where it stands when it is shown: its authored place, unless somebody sets another

    void HideAnimation();  // the way back; the object stays active

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void MoveTo(float shown, float delay);
    void Pose(float shown);  // 0 is hidden, 1 shown

    Vector3 baseScale_;
    float shown_ = 0;
};

// The same for objects of a stage, with lengths in units of the world.
class ShowAnimationTranform : public ShowAnimation {};

}  // namespace game
