/*
 * Puts values into text patterns and reads numbers back out of texts. FormatWith copies a pattern,
 * and for each placeholder that ReadPlaceholder accepts, it appends what FormatValue::Text makes
 * of the value. Numbers are first written out as plain digits, and Patterned then rounds and
 * groups those digits as text, not the binary number. ParseNumber goes the other way. It all rests
 * on std::to_chars, std::from_chars and std::to_string for integers, so the device's language has
 * no say.
 */
#include "engine/base/Format.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <utility>

namespace engine {
namespace {

// A float has seven digits that mean something: with more, 97.53 would be shown as 97.530003.
constexpr int floatDigits = 7;

// The shortest text that still means the same number, without an exponent.
template <class Number>
std::string Plain(Number value) {
    // Room for the longest double without an exponent: 309 digits before the point, or over 300
    // zeros behind it for tiny ones.
    std::array<char, 400> buffer;
    char* const last = buffer.data() + buffer.size();
    if constexpr (!std::is_same_v<Number, float>) {
        return {buffer.data(), std::to_chars(buffer.data(), last, value, std::chars_format::fixed).ptr};
    } else {
        const int magnitude = value == 0 ? 0 : static_cast<int>(std::floor(std::log10(std::abs(value))));
        // Digits before the point use up part of the seven: 97.53 has magnitude 1, so 5 decimals
        // give "97.53000", and the zeros go below.
        const int decimals = std::max(floatDigits - 1 - magnitude, 0);
        std::string text(buffer.data(),
                         std::to_chars(buffer.data(), last, value, std::chars_format::fixed, decimals).ptr);
        // Only behind a point are zeros idle; without this check 1000000 would shrink to "1".
        if (decimals > 0) text.erase(text.find_last_not_of('0') + 1);
        if (text.ends_with('.')) text.pop_back();
        return text;
    }
}

template <class Number>
std::string Unpatterned(Number value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    const double size = std::abs(static_cast<double>(value));
    // Catches negative zero too, which would otherwise show its sign.
    if (size == 0) return "0";
    if (size >= 1e-5 && size < 1e15) return Plain(value);
    std::array<char, 32> buffer;
    return {buffer.data(),
            std::to_chars(buffer.data(), buffer.data() + buffer.size(), value, std::chars_format::scientific).ptr};
}

// Counts a number up by one in its last place.
void CountUp(std::string& digits) {
    std::size_t place = digits.find_last_not_of('9');
    if (place == std::string::npos) {
        // All nines need one more place: "99" becomes "099" and then "100". The text grows at the
        // front, so Patterned can still count its decimals from the end.
        digits.insert(0, 1, '0');
        place = 0;
    }
    ++digits[place];
    std::fill(digits.begin() + static_cast<std::ptrdiff_t>(place) + 1, digits.end(), '0');
}

// Without a point, the second part is empty.
std::pair<std::string_view, std::string_view> SplitAtPoint(std::string_view text) {
    const std::size_t point = std::min(text.find('.'), text.size());
    return {text.substr(0, point), text.substr(std::min(point + 1, text.size()))};
}

// "#,###0" groups thousands; "0.0#" wants one digit behind the point, and shows a second one if there is any. What is
// rounded are the digits that would be shown without a pattern, halves away from zero.
std::string Patterned(std::string_view number, std::string_view pattern) {
    const auto count = [](std::string_view text, char c) {
        return static_cast<std::size_t>(std::count(text.begin(), text.end(), c));
    };
    const auto [whole, part] = SplitAtPoint(pattern);
    // For "0.0#" that is at least one digit before the point, one wanted behind it and two at
    // most.
    const std::size_t least = count(whole, '0'), wanted = count(part, '0'), most = wanted + count(part, '#');

    const bool isNegative = number.starts_with('-');
    const auto [units, fraction] = SplitAtPoint(number.substr(isNegative ? 1 : 0));
    std::string digits = std::string(units) + std::string(fraction.substr(0, most));
    // Fills up missing decimals, so that exactly `most` digits stand behind the point from here
    // on. 2.345 under "0.0#" gives "234", and the 5 that was cut off makes it "235", shown as
    // "2.35".
    digits.resize(units.size() + most, '0');
    if (fraction.size() > most && fraction[most] >= '5') CountUp(digits);
    // Asked after rounding, so that -0.04 under "0.0" is "0.0" and not "-0.0".
    const bool isZero = digits.find_first_not_of('0') == std::string::npos;

    std::string decimals = digits.substr(digits.size() - most);
    while (decimals.size() > wanted && decimals.ends_with('0')) decimals.pop_back();
    digits.resize(digits.size() - most);
    // Drops the lone 0 of numbers below one as well; the next line puts it back if the pattern has
    // a 0 there. So 0.5 is "0.5" under "0.0", but ".5" under "#.0".
    digits.erase(0, digits.find_first_not_of('0'));
    digits.insert(0, least - std::min(least, digits.size()), '0');
    if (whole.find(',') != std::string_view::npos) {
        // Goes from right to left, so that a new comma doesn't shift the places still to come:
        // "1234567", "1234,567", "1,234,567". The index is signed because it starts below zero for
        // short numbers.
        for (auto i = std::ssize(digits) - 3; i > 0; i -= 3) digits.insert(static_cast<std::size_t>(i), 1, ',');
    }
    return (isNegative && !isZero ? "-" : "") + digits + (decimals.empty() ? "" : "." + decimals);
}

// "{number}" or "{number:pattern}"
struct Placeholder {
    std::size_t number = 0, end = 0;
    std::string_view pattern;
};

// Reads the placeholder whose brace is at `open`. False for "{}", "{-1}", "{0 }" or one that isn't
// closed; `place` may be half filled then. The pattern is a view into the text.
bool ReadPlaceholder(std::string_view text, std::size_t open, Placeholder& place) {
    const std::size_t close = text.find('}', open);
    if (close == std::string_view::npos) return false;
    std::string_view inside = text.substr(open + 1, close - open - 1);
    const auto result = std::from_chars(inside.data(), inside.data() + inside.size(), place.number);
    if (result.ec != std::errc()) return false;
    inside.remove_prefix(static_cast<std::size_t>(result.ptr - inside.data()));
    if (!inside.empty() && inside[0] != ':') return false;
    place.pattern = inside.empty() ? inside : inside.substr(1);
    place.end = close + 1;
    return true;
}

}  // namespace

std::string FormatValue::Text(std::string_view pattern) const {
    return std::visit(
        [&](const auto& value) -> std::string {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<T, bool>) {
                return value ? "True" : "False";
            } else if constexpr (std::is_same_v<T, std::string_view>) {
                return std::string(value);
            } else if constexpr (std::is_floating_point_v<T>) {
                // Infinity and NaN have no digits for Patterned to work on.
                const bool isPlain = pattern.empty() || !std::isfinite(value);
                return isPlain ? Unpatterned(value) : Patterned(Plain(value), pattern);
            } else {
                const std::string digits = std::to_string(value);
                return pattern.empty() ? digits : Patterned(digits, pattern);
            }
        },
        value_);
}

// Neither the pattern nor a value may be a view into `text`, which is emptied before they are
// read.
void FormatWith(std::string& text, std::string_view pattern, const FormatValue* values, std::size_t count) {
    text.clear();
    if (pattern.size() > text.capacity()) text.reserve(2 * pattern.size());  // at once, since some texts change often
    for (std::size_t i = 0; i < pattern.size();) {
        const char c = pattern[i];
        Placeholder place;
        // Has to come before placeholders: "{{0}}" is the text "{0}", not a value in braces.
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
            text += c;
            i += 2;
        } else if (c == '{' && ReadPlaceholder(pattern, i, place) && place.number < count) {
            text += values[place.number].Text(place.pattern);
            i = place.end;
        } else {
            // A brace that opens no valid placeholder lands here too, and the characters behind it
            // follow one by one, which leaves it as it was written.
            text += c;
            ++i;
        }
    }
}

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    const std::size_t start = text.find_first_not_of(" \t\r\n");
    if (start == std::string_view::npos) return std::nullopt;
    std::string digits(text.substr(start, text.find_last_not_of(" \t\r\n") + 1 - start));
    // std::from_chars knows a minus but no plus. "+-5" keeps its plus and so fails.
    if (digits[0] == '+' && !digits.starts_with("+-")) digits.erase(0, 1);
    // Only commas between groups of three digits may go: "1,5" is no fifteen.
    for (auto comma = digits.find(','); comma != std::string::npos; comma = digits.find(',', comma)) {
        // Exactly three digits must follow: in "1,234" the comma is at 1 and the digits end at 5.
        // In "1,5" they end at 3, so it is refused.
        const std::size_t next = std::min(digits.find_first_not_of("0123456789", comma + 1), digits.size());
        if (comma == 0 || next != comma + 4) return std::nullopt;
        digits.erase(comma, 1);
    }
    T number{};
    const char* const end = digits.data() + digits.size();
    const auto result = std::from_chars(digits.data(), end, number);
    const bool hasDigits = digits.find_first_of("0123456789") <= 2;  // behind a sign and a point; "inf" has none
    // An int stops at the point of "1.5", short of the end, and is refused rather than cut.
    if (result.ec != std::errc() || result.ptr != end || !hasDigits) return std::nullopt;
    return number;
}
// The template's body is only here, so another number type needs its own line, or it won't link.
template std::optional<int> ParseNumber(std::string_view text);
template std::optional<float> ParseNumber(std::string_view text);
template std::optional<double> ParseNumber(std::string_view text);

}  // namespace engine
