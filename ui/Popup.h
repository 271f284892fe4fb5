#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// A panel that jumps between two places marked in the scene: one where it is read, and one out of sight. What is on it
// comes from the classes derived from this.
class Popup : public Component {
public:
    Ref<Object> hidePos, showPos;
    Ref<Object> popup;  // activated when the panel is shown; its own object when absent

    void showPopup();
    void hidePopup();  // it stays active
    bool isShow() const { return shown_; }
    void ReShow();  // away at once, and back a moment later

    void MoveGuiElement(Vector2 position);

private:
    Routine ReShowRoutine();

    bool shown_ = false;
};

}  // namespace game
