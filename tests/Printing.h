#pragma once

#include <array>
#include <ostream>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

// What failed tests say that they have found: LOSE and 0 1.5, not 4-byte object <01-00 00-00>. GoogleTest looks for
// PrintTo beside the printed types.

namespace engine {

// As the compiler spells it: "… [member = game::PlayResult::LOSE]", or "… [member = (game::PlayResult)7]".
template <auto member>
constexpr std::string_view NameOfMember() {
    const std::string_view text = __PRETTY_FUNCTION__;
    const std::size_t start = text.find_last_of(":)") + 1;
    return text.substr(start, text.size() - start - 1);
}

template <class Enum, std::size_t... numbers>
constexpr std::array<std::string_view, sizeof...(numbers)> NamesOf(std::index_sequence<numbers...>) {
    return {NameOfMember<static_cast<Enum>(numbers)>()...};
}

template <class Enum>
    requires(std::is_enum_v<Enum> && !std::is_convertible_v<Enum, int>)
void PrintTo(const Enum& value, std::ostream* out) {
    static constexpr auto names = NamesOf<Enum>(std::make_index_sequence<32>());
    const auto number = static_cast<std::size_t>(value);
    number < names.size() ? *out << names[number] : *out << static_cast<int>(value);
}

inline void PrintTo(const Color& color, std::ostream* out) {
    *out << color.r << ' ' << color.g << ' ' << color.b << ' ' << color.a;
}

}  // namespace engine

namespace game {
using engine::PrintTo;
}

namespace glm {

template <length_t size, class Number, qualifier precision>
void PrintTo(const vec<size, Number, precision>& vector, std::ostream* out) {
    for (length_t i = 0; i < size; ++i) *out << (i > 0 ? " " : "") << vector[i];
}

}  // namespace glm
