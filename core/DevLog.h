#pragma once

#include "core/Game.h"

namespace game {

// Takes the lines that help whoever works on a screen, and drops them: the log is for what is worth reading.
class DevLog {
public:
    template <class... Values>
    static void Log(const Values&...) {}
};

}  // namespace game
