/*
 * Reads the stored number on creation, where only 1 counts as on, and activates one of two objects
 * to match. A change is shown, stored as 1 or 0 and passed to the sound manager.
 */
#include "ui/Setting.h"

#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "media/SoundManager.h"

namespace game {

void Setting::OnCreate() {
    isOn = Preferences::GetInt(settingName, 1) == 1;
    Show();
}

void Setting::ChangeSetting() {
    isOn = !isOn;
    Show();
    Preferences::SetInt(settingName, isOn);
    SoundManager::Instance().Sounds(isOn);
}

void Setting::Show() {
    on->SetActive(isOn);
    off->SetActive(!isOn);
}

DESCRIBE(Setting, BASE(Component) FIELDS(settingName, on, off) HANDLERS(ChangeSetting))

}  // namespace game
