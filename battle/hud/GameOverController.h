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
    Ref<Object> charSprite;                       // the player's face; it glides to the middle from
    Vector3 charPosStart;                         // this place in the world
    Ref<Object> btnNext;                          // comes after it

    void OnClickNextBtn();

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    void GlideIn();
    void Close();
};

}  // namespace game
