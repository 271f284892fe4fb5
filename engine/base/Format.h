#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace engine {

// One value put into a text.
class FormatValue {
public:
    template <class T>
        requires std::is_arithmetic_v<T>
    FormatValue(T value) {
        if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T>) {
            value_ = value;
        } else {
            value_ = static_cast<std::int64_t>(value);
        }
    }
    FormatValue(std::string_view text) : value_(text) {}
    FormatValue(const std::string& text) : value_(std::string_view(text)) {}
    FormatValue(const char* text) : value_(std::string_view(text)) {}

    // The value alone, as "{0}" or, with a pattern, as "{0:pattern}" would show it.
    std::string Text(std::string_view pattern = {}) const;

private:
    std::variant<std::int64_t, float, double, bool, std::string_view> value_;
};

void FormatWith(std::string& text, std::string_view pattern, const FormatValue* values, std::size_t count);

// Fills the numbered placeholders of a pattern: Format("{0} of {1:0.0}", 3, 2.5f) is "3 of 2.5". A placeholder may have
// a number pattern: "0.00", "0.#", "#,###0". Floats show up to seven digits, booleans "True" and "False", and numbers
// look the same on every device. "{{" is a brace. Patterns come from translations, so a broken one is no error: a
// placeholder that can't be filled stays in the text as it is.
template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
    std::string text;
    const FormatValue list[] = {FormatValue(values)..., FormatValue(0)};
    FormatWith(text, pattern, list, sizeof...(values));
    return text;
}

// The same in place of what a text has said before: one that changes all the time keeps its memory.
template <class... Values>
void FormatInto(std::string& text, std::string_view pattern, const Values&... values) {
    const FormatValue list[] = {FormatValue(values)..., FormatValue(0)};
    FormatWith(text, pattern, list, sizeof...(values));
}

// The number that a text stands for, written as above on any device. Blanks may stand around it, and it may have a sign
// and an exponent. Nothing for any other text, or when the type can't hold it.
template <class T>  // int, float or double
std::optional<T> ParseNumber(std::string_view text);

}  // namespace engine
