#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>

#include "core/Game.h"
#include "engine/base/Date.h"
#include "engine/base/Log.h"
#include "engine/storage/Preferences.h"

namespace game {

// Base of the small stores that keep what the player has in the preferences. Values are ints, floats and texts; any
// other type throws. The keys are a stored format: older saves are found by them.
class PrefsStore {
protected:
    template <class T>
    void SetValue(const std::string& key, const T& value) {
        const Kind kind = KindOf(typeid(T));
        Log::Info("typecode: {0}, {1}", kind.name, kind.number);
        if constexpr (std::is_same_v<T, int>) {
            Preferences::SetInt(key, value);
        } else if constexpr (std::is_same_v<T, float>) {
            Preferences::SetFloat(key, value);
        } else if constexpr (std::is_same_v<T, std::string>) {
            Preferences::SetText(key, value);
        } else {
            throw std::invalid_argument(Format("Unsupport type: {0}", kind.name));
        }
    }

    template <class T>
    T GetValue(const std::string& key, const T& otherwise) const {
        if constexpr (std::is_same_v<T, int>) {
            return Preferences::GetInt(key, otherwise);
        } else if constexpr (std::is_same_v<T, float>) {
            return Preferences::GetFloat(key, otherwise);
        } else if constexpr (std::is_same_v<T, std::string>) {
            return Preferences::GetText(key, otherwise);
        } else {
            throw std::invalid_argument(Format("Unsupport type: {0}, {0}", KindOf(typeid(T)).name));
        }
    }

    void DeleteValue(const std::string& key) { Preferences::Delete(key); }

    // Times are kept to the minute, as texts.
    void SetTime(const std::string& key, const Date& time);
    std::optional<Date> GetTime(const std::string& key) const;  // nothing, too, when the text is no time

private:
    struct Kind {
        std::string_view name;
        int number;
    };
    static Kind KindOf(const std::type_info& type);  // as the log shows it, the same from every compiler
};

}  // namespace game
