#pragma once

#include <string>
#include <type_traits>

#include "core/Game.h"

namespace game {

// Values of the player under keys: ints, floats and texts; anything else fails.
class IPrefsStore {
public:
    virtual ~IPrefsStore() = default;
};

// Base of the small stores that keep what the player has in the preferences. Nothing is cached.
class PrefsStore : public IPrefsStore {
protected:
    template <class T>
    void SetValue(const std::string& key, const T& value);
    template <class T>
    T GetValue(const std::string& key, const T& otherwise) const;
    void DeleteValue(const std::string& key);
};

}  // namespace game
