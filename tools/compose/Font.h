#pragma once

#include <string>

#include "tools/compose/Synth.h"

namespace compose {

// The voice of a singer, for characters that sing by themselves: vowels on keys all over its range, one behind the
// other, and a list that says where each of them is and which part of it can go on.
struct Font {
    Sound sound;
    std::string regions;  // JSON, with the names of the SFZ format
};
Font MakeFont(const std::string& instrument);

}  // namespace compose
