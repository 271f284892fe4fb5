#include "media/ButtonSound.h"

#include "engine/interface/Button.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"

namespace game {

void ButtonSound::OnStart() {
    if (auto button = object().Get<Button>()) {
        button->onClick.Add(*this, &ButtonSound::Play);
    } else {
        Log::Error("ButtonSound needs a button on \"{0}\"", object().name);
    }
}

std::string_view ButtonSound::Sound() const { return EnumName(buttonType); }

void ButtonSound::Play() { AudioManager2::Instance().PlaySFX(Sound()); }

DESCRIBE_ENUM(ButtonSoundType, MEMBERS(se_bt, se_bt_ok, se_bt_cancel))
DESCRIBE(ButtonSound, BASE(Component) FIELDS(buttonType))

}  // namespace game
