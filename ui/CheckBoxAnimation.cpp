/*
 * Switches between two flip-books, of which one is active at a time. Init and Toggle set isEnable
 * first, since Show picks the book by it.
 */
#include "ui/CheckBoxAnimation.h"

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void CheckBoxAnimation::Init(bool on) {
    isEnable = on;
    Show(false);
}

void CheckBoxAnimation::Toggle() {
    isEnable = !isEnable;
    Show(Time::Scale() > 0);
}

void CheckBoxAnimation::Show(bool animated) {
    ImageAnimate& shown = isEnable ? *enable : *disable;
    ImageAnimate& hidden = isEnable ? *disable : *enable;
    if (animated) {
        shown.Play();
    } else {
        // Without the animation, the last picture stands for the finished change.
        shown.UpdateSprite(static_cast<int>(shown.spriteList.size()) - 1);
    }
    shown.object().SetActive(true);
    hidden.object().SetActive(false);
    // Rewound while hidden, so that it doesn't come back with its last picture.
    hidden.UpdateSprite(0);
}

DESCRIBE(CheckBoxAnimation, BASE(Component) FIELDS(enable, disable, isEnable) HANDLERS(Init, Toggle))

}  // namespace game
