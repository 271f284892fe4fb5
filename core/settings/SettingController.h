#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

// What the player has set. Every call reads or writes the preferences, so that all see a change at once.
class SettingController {
public:
    // --- Switches. All are on at first; setters take 1 or 0.
    static bool isSfxOn();
    static void SetSfxOn(int on);
    static bool isBgMusicOn();
    static void SetBgMusicOn(int on);
    static bool IsGunSFXOn();
    static void SetGunSFXOn(int on);
    static bool isVibration();
    static void SetVibration(int on);

    static bool isDisplayOpNote();  // whether the opponent's notes are shown
    static void SetDisplayOpNote(int on);
    static bool IsCombineNote();  // up to normal, whether at most two notes come at once
    static void SetCombineNote(int on);
    static bool TapAreaTransparentEnabled();
    static void SetTapAreaTransparentEnabled(int on);
    static float TapAreaOpacity();  // of the targets, which this gives
    static bool IsShowNoteSplash();
    static void SetShowNoteSplash(int on);
    static bool isFlashLightEnable();
    static void SetFlashLightEnable(int on);

    static bool IsShowHUD();
    static void SetShowHUD(int on);
    static bool IsShowRating();
    static void SetShowRating(int on);
    static bool IsShowCombo();
    static void SetShowCombo(int on);
    static bool IsShowSongLength();
    static void SetShowSongLength(int on);
    static bool IsShowFPS();
    static void SetShowFPS(int on);

    // Whether these are really shown: their own switch is on, and that of the whole HUD.
    static bool IsShowRatingStatus() { return IsShowRating() && IsShowHUD(); }
    static bool IsShowComboStatus() { return IsShowCombo() && IsShowHUD(); }
    static bool IsShowSongLengthStatus() { return IsShowSongLength() && IsShowHUD(); }
    static bool IsShowFPSStatus() { return IsShowFPS() && IsShowHUD(); }

    // --- Choices of the play
    static int CurrentNoteDirection();  // 0 or 1
    static void SetCurrentNoteDirection(int direction);
    static int TapAreaPositionSetting();  // 0 low, 1 middle, 2 high
    static void SetTapAreaPositionSetting(int position);
    static float TapAreaPosition();  // the height of the tap line that this gives
    static float PlayerSensitivity();
    static void SetPlayerSensitivity(float sensitivity);

    // Milliseconds by which an audio output is late. It is "" for the device's own speaker, or "bluetooth".
    static float GetTimeNoteDelay(std::string_view device);
    static void SetTimeNoteDelay(float milliseconds, std::string_view device);
    static inline std::string CurrentAudioOutputDeviceSelected;  // whose delay the screens show and change

    // --- Language: an index into GameConstants::LANGUAGE_CODES
    static int CurrentLanguage();
    static void SetCurrentLanguage(int language);
    static void ApplyLanguage();  // to the form of letters: once after the start
    static std::string CurrentLanguageCode();
    static std::string CurrentLanguageName();
    static void SettingDefaultLanguage();  // that of the device, unless one is set already

    // --- Picture
    static int Quality();  // a level of engine::Quality
    static void SetQuality(int level);
    static int FPS();  // frames in a second
    static void SetFPS(int frames);
    static void SetFPS();  // makes the game run at FPS
    static int maxFPS();   // the most that the display can show; -1 without a display

    static void ApplySetting();  // when the home screen starts
};

}  // namespace game
