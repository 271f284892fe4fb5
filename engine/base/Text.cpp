#include "engine/base/Text.h"

#include <algorithm>
#include <charconv>
#include <clocale>
#include <cstdint>
#include <cwctype>
#include <optional>
#include <utility>

namespace engine {
namespace {

constexpr char32_t unknown = 0xFFFD;

// The letters of every script, whatever language the device is set to.
template <class Map>
std::string Mapped(std::string_view text, Map map) {
    static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::string mapped;
    while (!text.empty()) {
        const char32_t character = TakeCharacter(text);
        AppendCharacter(mapped,
                        letters ? static_cast<char32_t>(map(static_cast<wint_t>(character), letters)) : character);
    }
    return mapped;
}

// Exactly so many hexadecimal digits, or nothing.
std::optional<char32_t> TakeHex(std::string_view& text, std::size_t digits) {
    std::uint32_t value = 0;
    const char* const end = text.data() + std::min(digits, text.size());
    if (std::from_chars(text.data(), end, value, 16).ptr != text.data() + digits) return std::nullopt;
    text.remove_prefix(digits);
    return value;
}

bool IsFirstHalf(char32_t value) { return value >= 0xD800 && value < 0xDC00; }
bool IsSecondHalf(char32_t value) { return value >= 0xDC00 && value < 0xE000; }

}  // namespace

std::string UpperCase(std::string_view text) { return Mapped(text, towupper_l); }
std::string LowerCase(std::string_view text) { return Mapped(text, towlower_l); }

std::string Unescape(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        const std::size_t slash = text.find('\\');
        plain += text.substr(0, slash);
        if (slash == std::string_view::npos) break;
        text.remove_prefix(slash + 1);
        if (!text.empty()) AppendCharacter(plain, TakeEscaped(text));
    }
    return plain;
}

char32_t TakeCharacter(std::string_view& text) {
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned first = byte(0);
    const std::size_t length = first < 0x80   ? 1
                               : first < 0xC2 ? 0
                               : first < 0xE0 ? 2
                               : first < 0xF0 ? 3
                               : first < 0xF5 ? 4
                                              : 0;
    char32_t character = length < 2 ? first : first & (0x7Fu >> length);
    bool valid = length > 0 && length <= text.size();
    for (std::size_t i = 1; valid && i < length; ++i) {
        valid = (byte(i) & 0xC0) == 0x80;
        character = character << 6 | (byte(i) & 0x3F);
    }
    constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    valid = valid && character >= least[length] && character <= 0x10FFFF && (character < 0xD800 || character > 0xDFFF);
    text.remove_prefix(valid ? length : 1);
    return valid ? character : unknown;
}

char32_t TakeEscaped(std::string_view& text) {
    constexpr std::pair<char, char32_t> names[] = {{'n', '\n'}, {'t', '\t'}, {'r', '\r'}, {'b', '\b'},
                                                   {'f', '\f'}, {'v', '\v'}, {'a', '\a'}, {'e', 0x1B}};
    const char32_t character = TakeCharacter(text);
    for (const auto& [name, named] : names) {
        if (character == static_cast<char32_t>(name)) return named;
    }
    if (character == 'x') return TakeHex(text, 2).value_or(character);
    if (character != 'u') return character;
    const char32_t value = TakeHex(text, 4).value_or(character);
    if (!IsFirstHalf(value)) return IsSecondHalf(value) ? unknown : value;
    std::string_view next = text;  // what lies beyond U+FFFF is written as two halves
    if (!next.starts_with("\\u")) return unknown;
    next.remove_prefix(2);
    const char32_t second = TakeHex(next, 4).value_or(unknown);
    if (!IsSecondHalf(second)) return unknown;
    text = next;
    return 0x10000 + ((value - 0xD800) << 10) + (second - 0xDC00);
}

void AppendCharacter(std::string& text, char32_t character) {
    const auto add = [&](char32_t byte) { text += static_cast<char>(byte); };
    if (character < 0x80) {
        add(character);
    } else if (character < 0x800) {
        add(0xC0 | character >> 6);
        add(0x80 | (character & 0x3F));
    } else if (character < 0x10000) {
        add(0xE0 | character >> 12);
        add(0x80 | (character >> 6 & 0x3F));
        add(0x80 | (character & 0x3F));
    } else {
        add(0xF0 | character >> 18);
        add(0x80 | (character >> 12 & 0x3F));
        add(0x80 | (character >> 6 & 0x3F));
        add(0x80 | (character & 0x3F));
    }
}

}  // namespace engine
