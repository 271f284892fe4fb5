#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

namespace game {

// Brings remote values into GameConstants: those of the last run at its creation, and those of this run once they are
// there.
class RemoteConfig : public Component {
public:
    static inline Ref<RemoteConfig> ins;

    bool isLoad = false;         // this run's values have come
    Event<> onRemoteConfigLoad;  // after every load

    // The value of one key, or the fallback when there is none or it is of another kind. A member of the JSON object
    // "MULTI_CONFIG" counts before the value of its own key, so that one value can change many. What was received is
    // kept in the preferences, for runs without a network.
    static std::string GetRemoteString(std::string_view key, std::string_view fallback = {});
    static int GetRemoteInt(std::string_view key, int fallback);
    static float GetRemoteFloat(std::string_view key, float fallback);
    static Color GetRemoteColor(std::string_view key, Color fallback);

    static bool IsRemoteConfigsReady();

    // Reads every constant that has a remote key. A value with which the game could not go on is left out, such as the
    // name of a scene that it doesn't have.
    static void LoadNewConfig();

protected:
    void OnCreate() override;
    void OnFrame() override;
};

}  // namespace game
