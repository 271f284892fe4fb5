#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "core/GameMode.h"
#include "engine/base/Date.h"
#include "engine/interface/Button.h"
#include "engine/objects/Types.h"

namespace game {

enum class CompareMode { EQUALS = 0, LESS_THAN = 1, MORE_THAN = 2 };

// Small steps that many screens share.
class CommonUtils {
public:
    static bool Compare(CompareMode mode, double actual, double target);
    static std::string CompareModeText(CompareMode mode, std::string_view color = {});  // "<", in that colour if any

    static std::string OrdinalText(int number);                     // "1st"; throws below 1
    static std::string DateText(const Date& date);                  // "2025-12-24 18:30:00"
    static std::string KeepNameCharacters(std::string_view text);   // letters, digits, "_" and "."
    static std::string DifficultySuffix(DifficultMode difficulty);  // of the file that a song is downloaded as

    // The description that a member of an enumeration carries; empty when it has none.
    template <class Enum>
        requires std::is_enum_v<Enum>
    static std::string EnumDescription(Enum value) {
        return std::string(EnumText(value));
    }

    static void AttachResetScale(Object& child, Object* parent);  // keeps the place in the world
    static void DestroyChildren(Object& object);
    template <class T>  // each active object, from this one down, that has such a component
    static void DestroyObjectsWith(Object& object) {
        for (T* each : object.GetAllInChildren<T>()) each->object().Destroy();
    }
    template <class T>
    static void RemoveComponent(Object& object) {
        if (T* component = object.Get<T>()) component->DestroyNow();
    }
    static void ClearButtonListeners(Button& button);  // those of the scene file, too
};

}  // namespace game
