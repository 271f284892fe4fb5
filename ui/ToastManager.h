#pragma once

#include <string>

#include "core/Singleton.h"

namespace game {

// Shows short messages over whatever is on the screen.
class ToastManager : public Singleton<ToastManager> {
public:
    // A text in the player's language. `lengthCode` has no effect; the callback runs when the toast is gone.
    void showToast(std::string text, int lengthCode = 0, Action callback = {});
};

}  // namespace game
