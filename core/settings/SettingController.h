#pragma once

#include <string>

#include "core/Game.h"

namespace game {

// What the player has set, read from the preferences at every call.
class SettingController {
public:
    static bool isSfxOn();
    static void SetSfxOn(int on);
    static bool isBgMusicOn();
    static void SetBgMusicOn(int on);
    static bool isVibration();
    static void SetVibration(int on);
    static bool isDisplayOpNote();
    static void SetDisplayOpNote(int on);
    static bool isFlashLightEnable();
    static void SetFlashLightEnable(int on);
    // … and the others of its kind

    static int CurrentLanguage();  // an index into GameConstants::LANGUAGE_CODES
    static void SetCurrentLanguage(int language);
    static std::string CurrentLanguageCode();
    static std::string CurrentLanguageName();

    static float TapAreaPosition();  // the height of the tap line

    static void ApplySetting();            // when the home screen starts
    static void SettingDefaultLanguage();  // that of the device, until the player chooses
};

}  // namespace game
