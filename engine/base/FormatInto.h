#pragma once

#include "engine/base/Format.h"

namespace engine {

void FormatWith(std::string& text, std::string_view pattern, const FormatValue* values, std::size_t count);

// Format() in place of what a text has said before: one that changes all the time keeps its memory.
template <class... Values>
void FormatInto(std::string& text, std::string_view pattern, const Values&... values) {
    const FormatValue list[] = {FormatValue(values)..., FormatValue(0)};
    FormatWith(text, pattern, list, sizeof...(values));
}

}  // namespace engine
