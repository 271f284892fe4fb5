#pragma once

#include <string>
#include <string_view>

namespace engine {

// Puts into `shown` as much of a rich text as is typed after this share of it. Tags like <color=#FF0000> are whole, so
// that every one that is opened is closed, and are not counted.
void TypePart(std::string_view text, float share, std::string& shown);

}  // namespace engine
