#include "engine/base/Text.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <clocale>
#include <cstdint>
#include <cwctype>
#include <optional>
#include <utility>

namespace engine {
namespace {

constexpr char32_t unknown = 0xFFFD;

// Surrogates, of which UTF-16 needs two for one character, are none themselves.
bool IsCharacter(char32_t value) { return value <= 0x10FFFF && value >> 11 != 0xD800 >> 11; }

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

}  // namespace

std::string UpperCase(std::string_view text) { return Mapped(text, towupper_l); }
std::string LowerCase(std::string_view text) { return Mapped(text, towlower_l); }

std::string_view Trimmed(std::string_view text) {
    const auto isBlank = [](char c) { return c == ' ' || c == '\n' || c == '\t' || c == '\r'; };
    while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
    return text;
}

std::vector<std::string> Split(std::string_view text, char separator) {
    if (text.empty()) return {};
    std::vector<std::string> parts(1);
    for (const char c : text) {
        if (c == separator) {
            parts.emplace_back();
        } else {
            parts.back() += c;
        }
    }
    return parts;
}

std::string Join(const std::vector<std::string>& parts, char separator) {
    std::string text;
    for (const std::string& part : parts) {
        if (&part != parts.data()) text += separator;
        text += part;
    }
    return text;
}

std::string Replaced(std::string_view text, std::string_view part, std::string_view replacement) {
    std::string replaced;
    while (!part.empty()) {
        const std::size_t start = text.find(part);
        if (start == text.npos) break;
        replaced.append(text.substr(0, start)).append(replacement);
        text.remove_prefix(start + part.size());
    }
    return replaced.append(text);
}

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
    const auto first = static_cast<unsigned char>(text[0]);
    const auto ones = static_cast<std::size_t>(std::countl_one(first));  // says how many bytes the character has
    const std::size_t length = std::max<std::size_t>(ones, 1);
    bool valid = ones != 1 && ones <= 4 && length <= text.size();
    char32_t character = first & 0x7Fu >> ones;
    for (std::size_t i = 1; valid && i < length; ++i) {
        const auto byte = static_cast<unsigned char>(text[i]);
        valid = byte >> 6 == 0b10;
        character = character << 6 | (byte & 0x3F);
    }
    constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    valid = valid && character >= least[ones] && IsCharacter(character);
    text.remove_prefix(valid ? length : 1);
    return valid ? character : unknown;
}

char32_t TakeCharacter(std::u16string_view& text) {
    const char32_t first = text[0], second = text.size() > 1 ? text[1] : 0;
    const bool isPair = first >> 10 == 0xD800 >> 10 && second >> 10 == 0xDC00 >> 10;
    text.remove_prefix(isPair ? 2 : 1);
    return isPair ? 0x10000 + ((first & 0x3FF) << 10) + (second & 0x3FF) : first;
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
    const auto first = TakeHex(text, 4);
    if (!first) return character;
    std::u16string units(1, static_cast<char16_t>(*first));
    std::string_view next = text;
    if (next.starts_with("\\u")) {
        next.remove_prefix(2);
        if (const auto second = TakeHex(next, 4)) units += static_cast<char16_t>(*second);
    }
    std::u16string_view rest = units;
    const char32_t named = TakeCharacter(rest);
    if (units.size() == 2 && rest.empty()) text = next;
    return named;
}

void AppendCharacter(std::string& text, char32_t character) {
    if (!IsCharacter(character)) character = unknown;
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
