#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace engine {
class Animator;
}

namespace game {

class FormatUtil {
public:
    static std::string FormatClock(int seconds);        // "1:02:05"
    static std::string FormatDuration(int seconds);     // "1h 2m 5sec"
    static std::string FormatThousands(double number);  // "1,234,567"

    // The numbers of a text that content writes, such as "0.5, 2". Nothing unless there are exactly so many.
    template <std::size_t count>
    static std::optional<std::array<float, count>> ParseNumbers(std::string_view text, char separator) {
        const auto parts = Split(text, separator);
        if (parts.size() != count) return std::nullopt;
        std::array<float, count> numbers{};
        for (std::size_t i = 0; i < count; ++i) {
            const auto number = ParseNumber<float>(parts[i]);
            if (!number) return std::nullopt;
            numbers[i] = *number;
        }
        return numbers;
    }

    static bool HasAnimatorParameter(std::string_view name, const Animator* animator);
    static bool ContainsIgnoreCase(std::span<const std::string> texts, std::string_view text);
};

}  // namespace game
