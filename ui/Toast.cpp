/*
 * Runs one showing of a toast: showToast sets text, place and callback and starts the rise, at
 * whose end OnComplete hides the toast and returns it to its owner. The owner is kept as a plain
 * pointer and must outlive the rise.
 */
#include "ui/Toast.h"

#include <limits>
#include <utility>

#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {

void Toast::showToast(IToastCache& owner, std::string text, Action callback) {
    owner_ = &owner;
    doneCallback_ = std::move(callback);
    toastText->text = std::move(text);
    object().position = {0, startPosition, 0};
    object().SetSiblingIndex(std::numeric_limits<int>::max());

    // The end of an earlier rise would otherwise hide and return the toast in the middle of this
    // showing.
    Tweens::Kill(object());
    MoveY(object(), startPosition + 50, 2.5f).InRealTime().Then(*this, &Toast::OnComplete);
    FitBackground();
}

void Toast::FitBackground() {
    Canvas::UpdateAll();  // the text has not been laid out yet
    object().layout->size = toastText->object().Size() + Vector2(10);
}

void Toast::OnComplete() {
    object().SetActive(false);
    owner_->backToCache(object());
    // The field is emptied before the call, since a new showing from within it stores its own
    // callback there, which clearing afterwards would lose.
    if (const Action callback = std::exchange(doneCallback_, {})) callback();  // it may show this very toast again
}

DESCRIBE(Toast, BASE(Component) FIELDS(toastText, startPosition))

}  // namespace game
