#pragma once

#include <span>
#include <string>
#include <string_view>

#include "core/Game.h"

namespace engine {
class Animator;
}

namespace game {

class FormatUtil {
public:
    static std::string FormatClock(int seconds);        // "1:02:05"
    static std::string FormatDuration(int seconds);     // "1h 2m 5sec"
    static std::string FormatThousands(double number);  // "1,234,567"
    static bool HasAnimatorParameter(std::string_view name, const Animator* animator);
    static bool ContainsIgnoreCase(std::span<const std::string> texts, std::string_view text);
};

}  // namespace game
