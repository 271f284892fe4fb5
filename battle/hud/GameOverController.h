#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/animation/Animator.h"

namespace game {

// The panel of a lost play. A stage can bring an animation of its own in its place.
class GameOverController : public Component {
public:
    std::vector<Ref<Object>> listGameOverObject;  // what the panel shows by itself
    Ref<Animator> animator;                       // gets the trigger "Confirm"
    Ref<Object> charSprite;                       // glides to the middle from
    Vector3 charPosStart;                         // this place in the world
    Ref<Object> btnNext;

    void OnClickNextBtn();

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    bool HasOwnAnimation() const;  // of the stage
    void GlideIn();
    Routine CloseAfterConfirm();
    void Close();
};

}  // namespace game
