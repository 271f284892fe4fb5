/*
 * Turns written colours into Color values and back into hex digits. Parse looks up a text without
 * a leading # in a table of names and reads any other digit by digit through HexDigit; a text that
 * fits neither way gives an empty optional. Hex goes the other way but leaves out the opacity, so
 * a round trip loses it.
 */
#include "engine/base/Color.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/base/Text.h"

namespace engine {
namespace {

// With the values that they have on web pages.
constexpr std::pair<std::string_view, Color> names[] = {
    {"black", {0, 0, 0}},
    {"white", {1, 1, 1}},
    {"red", {1, 0, 0}},
    {"lime", {0, 1, 0}},
    {"blue", {0, 0, 1}},
    {"yellow", {1, 1, 0}},
    {"cyan", {0, 1, 1}},
    {"aqua", {0, 1, 1}},
    {"magenta", {1, 0, 1}},
    {"fuchsia", {1, 0, 1}},
    {"maroon", {0.5f, 0, 0}},
    {"green", {0, 0.5f, 0}},
    {"navy", {0, 0, 0.5f}},
    {"olive", {0.5f, 0.5f, 0}},
    {"purple", {0.5f, 0, 0.5f}},
    {"teal", {0, 0.5f, 0.5f}},
    {"silver", {0.75f, 0.75f, 0.75f}},
    {"grey", {0.5f, 0.5f, 0.5f}},
    {"gray", {0.5f, 0.5f, 0.5f}},
    {"orange", {1, 0.647f, 0}},
    {"brown", {0.647f, 0.165f, 0.165f}},
    {"darkblue", {0, 0, 0.545f}},
    {"lightblue", {0.678f, 0.847f, 0.902f}},
    {"clear", {0, 0, 0, 0}},
};

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

}  // namespace

std::optional<Color> Color::Parse(std::string_view text) {
    if (!text.starts_with('#')) {
        const std::string name = LowerCase(text);
        const auto* found =
            std::find_if(std::begin(names), std::end(names), [&](const auto& n) { return n.first == name; });
        if (found == std::end(names)) return std::nullopt;
        return found->second;
    }
    text.remove_prefix(1);
    const bool isShort = text.size() == 3 || text.size() == 4;
    if (!isShort && text.size() != 6 && text.size() != 8) return std::nullopt;
    // Opacity stays 1 when the text has digits for only three channels.
    std::array<float, 4> channels{1, 1, 1, 1};
    const std::size_t digits = isShort ? 1 : 2;
    for (std::size_t i = 0; i * digits < text.size(); ++i) {
        // In the short form both indexes meet on the same digit, which counts twice: "8" gives 8 *
        // 16 + 8 = 136, just as "88" does.
        const int high = HexDigit(text[i * digits]), low = HexDigit(text[i * digits + digits - 1]);
        if (high < 0 || low < 0) return std::nullopt;
        channels[i] = static_cast<float>(high * 16 + low) / 255;
    }
    return Color{channels[0], channels[1], channels[2], channels[3]};
}

std::string Color::Hex() const {
    std::string text;
    for (const float channel : {r, g, b}) {
        // Channels may lie outside 0 to 1, and without the clamp the division below could index
        // past the sixteen digits. 0.5 becomes 127.5, is rounded to 128 and written "80".
        const int value = static_cast<int>(std::lround(std::clamp(channel, 0.0f, 1.0f) * 255));
        text += "0123456789ABCDEF"[value / 16];
        text += "0123456789ABCDEF"[value % 16];
    }
    return text;
}

}  // namespace engine
