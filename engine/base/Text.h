#pragma once

#include <string>
#include <string_view>

namespace engine {

// Texts are UTF-8 everywhere.

// In every script that has two cases, and the same on every device.
std::string UpperCase(std::string_view text);
std::string LowerCase(std::string_view text);

std::string_view Trimmed(std::string_view text);  // without the blanks around it

// With a backslash and what follows it as the character that they name: "\n", "\t", "\x41", "\u00E9". Any other
// character behind a backslash stands for itself.
std::string Unescape(std::string_view text);

// Take the first character off a text that is not empty: as it stands, or as what follows a backslash. What is no
// character becomes U+FFFD.
char32_t TakeCharacter(std::string_view& text);
char32_t TakeCharacter(std::u16string_view& text);  // UTF-16
char32_t TakeEscaped(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);

}  // namespace engine
