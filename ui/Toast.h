#pragma once

#include <string>

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// Lends out toasts and takes them back.
class IToastCache {
public:
    virtual ~IToastCache() = default;
    virtual void backToCache(Object& toast) = 0;
};

// A short message that rises a little and disappears. Its object is as large as the text, and what lies behind
// that is stretched with it.
class Toast : public Component {
public:
    Ref<Text> toastText;
    float startPosition = -400;  // its height when it appears, from the middle of the screen

    // Goes back to its owner after 2.5 seconds, also while the game stands still, and then calls back.
    void showToast(IToastCache& owner, std::string text, Action callback);

private:
    void FitBackground();
    void OnComplete();

    IToastCache* owner_ = nullptr;
    Action doneCallback_;
};

}  // namespace game
