#include "engine/base/Format.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace engine {
namespace {

template <class Number>
std::string Shortest(Number value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    std::array<char, 64> buffer;
    const double size = std::abs(static_cast<double>(value));
    const auto form =
        size == 0 || (size >= 1e-5 && size < 1e15) ? std::chars_format::fixed : std::chars_format::general;
    const auto end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), value, form).ptr;
    const std::string text(buffer.data(), end);
    return text == "-0" ? "0" : text;
}

// "#,###0" groups thousands; "0.0#" wants one digit behind the point, and shows a second one if there is any.
std::string Patterned(double value, std::string_view pattern) {
    const std::size_t point = pattern.find('.');
    const std::string_view whole = pattern.substr(0, point);
    const std::string_view part = point == std::string_view::npos ? std::string_view() : pattern.substr(point + 1);
    const auto wanted = std::count(part.begin(), part.end(), '0');
    const auto most = std::min<std::ptrdiff_t>(wanted + std::count(part.begin(), part.end(), '#'), 15);
    const auto least = std::min<std::ptrdiff_t>(std::count(whole.begin(), whole.end(), '0'), 32);

    const double scale = std::pow(10.0, static_cast<double>(most));
    const double scaled = value * scale;
    const double rounded = std::abs(scaled) < 1e15 ? std::round(scaled) / scale : value;  // halves away from zero
    std::array<char, 400> buffer;
    const auto end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), std::abs(rounded),
                                   std::chars_format::fixed, static_cast<int>(most))
                         .ptr;
    const std::string text(buffer.data(), end);

    const std::size_t dot = std::min(text.find('.'), text.size());
    std::string digits = text.substr(0, dot);
    std::string decimals = dot < text.size() ? text.substr(dot + 1) : "";
    while (std::ssize(decimals) > wanted && decimals.ends_with('0')) decimals.pop_back();
    if (digits == "0" && least == 0) digits.clear();
    if (std::ssize(digits) < least) digits.insert(0, static_cast<std::size_t>(least) - digits.size(), '0');
    if (whole.find(',') != std::string_view::npos) {
        for (auto i = std::ssize(digits) - 3; i > 0; i -= 3) digits.insert(static_cast<std::size_t>(i), 1, ',');
    }
    return (rounded < 0 ? "-" : "") + digits + (decimals.empty() ? "" : "." + decimals);
}

// The place that starts at `open`, as "{number}" or "{number:pattern}".
struct Place {
    std::size_t number = 0, end = 0;
    std::string_view pattern;
};

bool ReadPlace(std::string_view text, std::size_t open, Place& place) {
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
            } else {
                if constexpr (std::is_floating_point_v<T>) {
                    if (pattern.empty() || !std::isfinite(value)) return Shortest(value);
                } else if (pattern.empty()) {
                    return std::to_string(value);
                }
                return Patterned(static_cast<double>(value), pattern);
            }
        },
        value_);
}

std::string FormatWith(std::string_view pattern, const FormatValue* values, std::size_t count) {
    std::string text;
    for (std::size_t i = 0; i < pattern.size();) {
        const char c = pattern[i];
        Place place;
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
            text += c;
            i += 2;
        } else if (c == '{' && ReadPlace(pattern, i, place) && place.number < count) {
            text += values[place.number].Text(place.pattern);
            i = place.end;
        } else {
            text += c;
            ++i;
        }
    }
    return text;
}

}  // namespace engine
