#pragma once

#include <string_view>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// The members are named as the sounds in assets/Audio.
enum class ButtonSoundType { se_bt = 0, se_bt_ok = 1, se_bt_cancel = 2 };

// Lets the button on the same object be heard.
class ButtonSound : public Component {
public:
    ButtonSoundType buttonType = ButtonSoundType::se_bt;

protected:
    void OnStart() override;
    virtual std::string_view Sound() const;

private:
    void Play();
};

}  // namespace game
