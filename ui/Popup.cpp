#include "ui/Popup.h"

#include "engine/objects/Describe.h"

namespace game {

void Popup::showPopup() {
    (popup ? *popup : object()).SetActive(true);
    MoveGuiElement(showPos->position);
    shown_ = true;
}

void Popup::hidePopup() {
    MoveGuiElement(hidePos->position);
    shown_ = false;
}

void Popup::ReShow() { StartRoutine(ReShowRoutine()); }

Routine Popup::ReShowRoutine() {
    hidePopup();
    if (popup) popup->SetActive(false);  // it comes up anew: the next question is seen first
    co_yield Seconds(0.2f);
    showPopup();
}

void Popup::MoveGuiElement(Vector2 position) { object().position = Vector3(position, 0); }

DESCRIBE(Popup, BASE(Component) FIELDS(hidePos, showPos, popup) HANDLERS(showPopup, hidePopup, ReShow))

}  // namespace game
