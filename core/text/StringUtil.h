#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

class StringUtil {
public:
    // As the player's language writes it: 1234567 is "1,234,567", or "1.234.567" in German.
    static std::string FormatGroupedNumber(double number);
    static std::string FormatNumber(double number, std::string_view pattern);  // such as "0.##": see Format

    static std::string RemoveVietnameseDiacritics(std::string_view text);  // so that a search finds "Đường" by "duong"
    static bool IsValidEmail(std::string_view text);
    static std::string ShortLine(std::string_view text, int mostCharacters);  // of a text that comes from elsewhere
};

}  // namespace game
