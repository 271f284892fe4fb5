#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Texts are UTF-8 everywhere.

// For letters of every script, and the same on every device.
std::string UpperCase(std::string_view text);
std::string LowerCase(std::string_view text);

std::string_view Trimmed(std::string_view text);  // without the blanks around it

// "a,,b" has three parts, one of them empty; an empty text has none.
std::vector<std::string> Split(std::string_view text, char separator);
std::string Join(const std::vector<std::string>& parts, char separator);

std::string Replaced(std::string_view text, std::string_view part, std::string_view replacement);  // each such part

// Puts characters in the place of what stands for them: "\n", "\t", "\x41", "\u00E9". A backslash before any other
// character is left out.
std::string Unescape(std::string_view text);

// Remove the first character of a text, which must not be empty, and return it. A byte that belongs to no character
// is returned as U+FFFD.
char32_t TakeCharacter(std::string_view& text);
char32_t TakeCharacter(std::u16string_view& text);  // UTF-16
char32_t TakeEscaped(std::string_view& text);       // of a text that followed a backslash: "n" is a line break
void AppendCharacter(std::string& text, char32_t character);

}  // namespace engine
