#pragma once

#include <string_view>

#include "core/Game.h"
#include "engine/storage/Preferences.h"

namespace game {

// For values that must be there even if the game is killed the moment after.
inline void SetAndSave(std::string_view key, int value) {
    Preferences::SetInt(key, value);
    Preferences::Save();
}

inline void SetAndSave(std::string_view key, float value) {
    Preferences::SetFloat(key, value);
    Preferences::Save();
}

inline void SetAndSave(std::string_view key, std::string_view value) {
    Preferences::SetText(key, value);
    Preferences::Save();
}

}  // namespace game
