#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// A switch for all sound, kept in the preferences and on at first. A button calls ChangeSetting.
class Setting : public Component {
public:
    std::string settingName;  // the key of the preference: "Sound"
    Ref<Object> on;           // shown while it is on
    Ref<Object> off;          // shown while it is off
    bool isOn = true;

    void ChangeSetting();

protected:
    void OnCreate() override;

private:
    void Show();
};

}  // namespace game
