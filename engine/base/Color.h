#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Red, green, blue and opacity, 0 to 1; values above 1 are kept and passed on.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    // "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or an English name: "orange".
    static std::optional<Color> Parse(std::string_view text);
    std::string Hex() const;  // "RRGGBB"

    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    bool operator==(const Color&) const = default;
    friend Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
    friend Color operator*(Color c, float f) { return {c.r * f, c.g * f, c.b * f, c.a * f}; }
    friend Color operator+(Color a, Color b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; }
    friend Color operator-(Color a, Color b) { return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a}; }
};

}  // namespace engine
