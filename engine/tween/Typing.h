#pragma once

#include <string>
#include <string_view>

namespace engine {

// Puts into `shown` as much of a rich text as is typed after this share of it. All colour tags are there from the
// start, so that each one is closed, and take no time.
void TypePart(std::string_view text, float share, std::string& shown);

}  // namespace engine
