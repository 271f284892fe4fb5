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

    // The value of one key, or the fallback when there is none or it is of another kind.
    static std::string GetRemoteString(std::string_view key, std::string_view fallback = {});
    static int GetRemoteInt(std::string_view key, int fallback);
    static float GetRemoteFloat(std::string_view key, float fallback);
    static Color GetRemoteColor(std::string_view key, Color fallback);

    static bool IsRemoteConfigsReady();
    static void LoadNewConfig();

protected:
    void OnCreate() override;
    void OnFrame() override;
};

}  // namespace game
