#pragma once

#include <string>
#include <string_view>

#include "core/Singleton.h"
#include "core/pool/ObjectCache.h"
#include "ui/Toast.h"

namespace game {

// Shows short messages over whatever is on the screen, several at a time if need be.
class ToastManager : public Singleton<ToastManager>, public IToastCache {
public:
    static void Tell(std::string_view text);  // as it stands in TextTranslator.json, translated

    // A text in the player's language. `lengthCode` has no effect; the callback runs when the toast is gone.
    void showToast(std::string text, int lengthCode = 0, Action callback = {});
    void backToCache(Object& toast) override { toastPool_.backToCache(toast); }

protected:
    void OnCreate() override {}  // a copy in a scene does not take over

private:
    ObjectCache toastPool_;
    Ref<Object> toastHolder_;  // the parent of all toasts
};

}  // namespace game
