#include "core/text/StringUtil.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace game {
namespace {

// A plain letter, and the letters that become it.
constexpr std::pair<std::string_view, std::string_view> vietnameseLetters[] = {
    {"a", "áàảãạâấầẩẫậăắằẳẵặ"}, {"d", "đ"},           {"e", "éèẻẽẹêếềểễệ"}, {"i", "íìỉĩị"},
    {"o", "óòỏõọôốồổỗộơớờởỡợ"}, {"u", "úùủũụưứừửữự"}, {"y", "ýỳỷỹỵ"},
};

// What stands for a letter without its marks, in both cases.
std::unordered_map<char32_t, char> PlainLetters() {
    std::unordered_map<char32_t, char> plain;
    const auto add = [&](std::string_view base, std::string_view letters) {
        while (!letters.empty()) plain[TakeCharacter(letters)] = base[0];
    };
    for (const auto& [base, letters] : vietnameseLetters) {
        add(base, letters);
        add(UpperCase(base), UpperCase(letters));
    }
    return plain;
}

bool IsLetterOrDigit(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); }

// A piece of the name before the "@".
bool IsAtom(std::string_view text) {
    return !text.empty() && std::ranges::all_of(text, [](char c) {
        return IsLetterOrDigit(c) || std::string_view("!#$%&'*+/=?^_`{|}~-").find(c) != std::string_view::npos;
    });
}

// A piece of the server's name after it.
bool IsLabel(std::string_view text) {
    return !text.empty() && !text.starts_with('-') && !text.ends_with('-') &&
           std::ranges::all_of(text, [](char c) { return IsLetterOrDigit(c) || c == '-'; });
}

bool AllBetweenDots(std::string_view text, bool (*isValid)(std::string_view)) {
    for (std::size_t dot = text.find('.'); dot != std::string_view::npos; dot = text.find('.')) {
        if (!isValid(text.substr(0, dot))) return false;
        text.remove_prefix(dot + 1);
    }
    return isValid(text);
}

}  // namespace

std::string StringUtil::FormatGroupedNumber(double number) { return FormatNumber(number, "#,###0"); }

std::string StringUtil::FormatNumber(double number, std::string_view pattern) {
    std::string text;
    for (const char c : FormatValue(number).Text(pattern)) {
        if (c == ',') {
            text += Translated(",");
        } else if (c == '.') {
            text += Translated(".");
        } else {
            text += c;
        }
    }
    return text;
}

std::string StringUtil::RemoveVietnameseDiacritics(std::string_view text) {
    static const auto plainLetters = PlainLetters();
    std::string plain;
    while (!text.empty()) {
        const std::string_view from = text;
        const auto letter = plainLetters.find(TakeCharacter(text));
        if (letter != plainLetters.end()) {
            plain += letter->second;
        } else {
            plain += from.substr(0, from.size() - text.size());
        }
    }
    return plain;
}

bool StringUtil::IsValidEmail(std::string_view text) {
    if (text.ends_with('\n')) text.remove_suffix(1);
    const std::size_t at = text.find('@');
    if (at == std::string_view::npos) return false;
    const std::string_view server = text.substr(at + 1);
    return AllBetweenDots(text.substr(0, at), IsAtom) && AllBetweenDots(server, IsLabel) &&
           server.find('.') != std::string_view::npos;
}

std::string StringUtil::ShortLine(std::string_view text, int mostCharacters) {
    std::string line;
    for (int i = 0; i < mostCharacters && !text.empty(); ++i) {
        AppendCharacter(line, std::max(TakeCharacter(text), U' '));  // line breaks are below it
    }
    return line;
}

}  // namespace game
