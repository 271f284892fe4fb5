#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "core/Game.h"
#include "engine/base/Color.h"

namespace game {

// The values that tune the game, listed in GameConstantsTable.h. RemoteConfig replaces them while the game runs, so
// read them at the moment of use, as GameConstants::MAX_HEALTH.
class GameConstants {
    static constexpr Color FromBytes(int r, int g, int b) {
        return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255, 1};
    }

public:
#define CONSTANT(Type, name, value, ...) static inline Type name = value;
#include "core/GameConstantsTable.h"
#undef CONSTANT

    // In the order of the language setting, which is stored as a number.
    static inline const std::vector<std::string> LANGUAGE_CODES = {"de", "en", "es", "fr", "it",   "ja",
                                                                   "ko", "pt", "ru", "vi", "zh-CN"};
    static inline const std::vector<std::string> LANGUAGE_NAMES = {"Deutsch",      "English",    "Español", "Français",
                                                                   "Italiano",     "日本語",     "한국어",  "Português",
                                                                   "русский язык", "Tiếng Việt", "简体中文"};

    // Puts the built-in values back, and fills in the addresses of this installation: see GameConstants.cpp. The game
    // calls it before anything else, and again when this run's remote values have come.
    static void Reset();

    // For switches that scene files name. Nothing when there is no int constant of that name.
    static std::optional<int> GetIntConstantByName(std::string_view name);

    // Every row of the table.
    struct Row {
        std::string_view name;
        std::variant<int*, float*, std::string*, Color*> value;
        std::vector<std::string_view> remoteKeys;
    };
    static std::span<const Row> Rows();
};

// For rich texts that tell whether a condition is met: ConditionColors[isMet].
inline constexpr std::string_view UNMET_COLOR = "#FF0000";
inline constexpr std::string_view MET_COLOR = "#00FF00";
inline constexpr std::string_view ConditionColors[] = {UNMET_COLOR, MET_COLOR};

}  // namespace game
