#include "core/settings/SettingController.h"

#include <algorithm>
#include <cmath>

#include "core/GameConstants.h"
#include "core/storage/SetAndSave.h"
#include "engine/draw/Quality.h"
#include "engine/services/Device.h"
#include "engine/services/Haptics.h"
#include "engine/text/Font.h"
#include "engine/window/Screen.h"

namespace game {
namespace {

constexpr int english = 1;
constexpr float defaultSensitivity = 2.7f;

bool IsOn(std::string_view key) { return Preferences::GetInt(key, 1) > 0; }

std::string NoteDelayKey(std::string_view device) { return Format("timeNoteDelay{0}", device); }

}  // namespace

bool SettingController::isSfxOn() { return IsOn("isSfxOn"); }
void SettingController::SetSfxOn(int on) { Preferences::SetInt("isSfxOn", on); }
bool SettingController::isBgMusicOn() { return IsOn("isBgMusicOn"); }
void SettingController::SetBgMusicOn(int on) { Preferences::SetInt("isBgMusicOn", on); }
bool SettingController::IsGunSFXOn() { return IsOn("isGunSFXOn"); }
void SettingController::SetGunSFXOn(int on) { Preferences::SetInt("isGunSFXOn", on); }
bool SettingController::isVibration() { return IsOn("isVibration"); }
void SettingController::SetVibration(int on) {
    Preferences::SetInt("isVibration", on);
    Haptics::SetEnabled(isVibration());
}

bool SettingController::isDisplayOpNote() { return IsOn("isDisplayOpNote"); }
void SettingController::SetDisplayOpNote(int on) { Preferences::SetInt("isDisplayOpNote", on); }
bool SettingController::IsCombineNote() { return IsOn("is_combine_note"); }
void SettingController::SetCombineNote(int on) { SetAndSave("is_combine_note", on); }
bool SettingController::TapAreaTransparentEnabled() { return IsOn("tap_area_transparent"); }
void SettingController::SetTapAreaTransparentEnabled(int on) { Preferences::SetInt("tap_area_transparent", on); }
float SettingController::TapAreaOpacity() { return TapAreaTransparentEnabled() ? 155 / 255.0f : 1; }
bool SettingController::IsShowNoteSplash() { return IsOn("is_show_note_splash"); }
void SettingController::SetShowNoteSplash(int on) { Preferences::SetInt("is_show_note_splash", on); }
bool SettingController::isFlashLightEnable() { return IsOn("IsFlashLightEnable"); }
void SettingController::SetFlashLightEnable(int on) { SetAndSave("IsFlashLightEnable", on); }

bool SettingController::IsShowHUD() { return IsOn("is_show_hud"); }
void SettingController::SetShowHUD(int on) { Preferences::SetInt("is_show_hud", on); }
bool SettingController::IsShowRating() { return IsOn("is_show_rating"); }
void SettingController::SetShowRating(int on) { Preferences::SetInt("is_show_rating", on); }
bool SettingController::IsShowCombo() { return IsOn("is_show_combo"); }
void SettingController::SetShowCombo(int on) { Preferences::SetInt("is_show_combo", on); }
bool SettingController::IsShowSongLength() { return IsOn("is_show_song_length"); }
void SettingController::SetShowSongLength(int on) { Preferences::SetInt("is_show_song_length", on); }
bool SettingController::IsShowFPS() { return IsOn("is_show_fps"); }
void SettingController::SetShowFPS(int on) { Preferences::SetInt("is_show_fps", on); }

int SettingController::CurrentNoteDirection() {
    return Preferences::GetInt("currentNoteDirection", GameConstants::DEFAULT_NOTE_DIRECTION);
}
void SettingController::SetCurrentNoteDirection(int direction) { SetAndSave("currentNoteDirection", direction); }

int SettingController::TapAreaPositionSetting() {
    const int position = Preferences::GetInt("tap_area_position", GameConstants::DEFAULT_TAP_AREA_POSITION);
    return position >= 0 && position <= 2 ? position : 0;
}
void SettingController::SetTapAreaPositionSetting(int position) { SetAndSave("tap_area_position", position); }

float SettingController::TapAreaPosition() {
    switch (TapAreaPositionSetting()) {
        case 1:
            return GameConstants::TAP_LINE_Y;
        case 2:
            return GameConstants::TAP_LINE_Y_HIGH;
        default:
            return GameConstants::TAP_LINE_Y_LOW;
    }
}

float SettingController::PlayerSensitivity() { return Preferences::GetFloat("player_sensitivity", defaultSensitivity); }
void SettingController::SetPlayerSensitivity(float sensitivity) { SetAndSave("player_sensitivity", sensitivity); }

float SettingController::GetTimeNoteDelay(std::string_view device) {
    const float usual = device.empty() ? 0 : GameConstants::DEFAULT_BLUETOOTH_LATENCY_MS;
    const float delay = Preferences::GetFloat(NoteDelayKey(device), usual);
    constexpr int plausible = 1000;  // what was measured stays, also when the settings have a lower limit by now
    const auto most = static_cast<float>(std::max(GameConstants::MAX_LATENCY_MS, plausible));
    return std::abs(delay) <= most ? delay : usual;  // else a broken file
}
void SettingController::SetTimeNoteDelay(float milliseconds, std::string_view device) {
    Preferences::SetFloat(NoteDelayKey(device), milliseconds);
}

int SettingController::CurrentLanguage() {
    const int language = Preferences::GetInt("CurrentLanguage", english);
    return language >= 0 && language < std::ssize(GameConstants::LANGUAGE_CODES) ? language : english;
}
void SettingController::SetCurrentLanguage(int language) {
    Preferences::SetInt("CurrentLanguage", language);
    ApplyLanguage();
}
void SettingController::ApplyLanguage() {
    Font::usualHan = CurrentLanguageCode() == "ja" ? HanForm::Japanese : HanForm::Chinese;
}

std::string SettingController::CurrentLanguageCode() {
    return GameConstants::LANGUAGE_CODES[static_cast<std::size_t>(CurrentLanguage())];
}
std::string SettingController::CurrentLanguageName() {
    return GameConstants::LANGUAGE_NAMES[static_cast<std::size_t>(CurrentLanguage())];
}

void SettingController::SettingDefaultLanguage() {
    if (Preferences::Has("CurrentLanguage")) return;
    const auto& codes = GameConstants::LANGUAGE_CODES;
    const auto code = std::ranges::find(codes, Device::Language(), [](const std::string& each) {
        return each.substr(0, each.find('-'));  // a device says "zh" for "zh-CN"
    });
    SetCurrentLanguage(code == codes.end() ? english : static_cast<int>(code - codes.begin()));
}

int SettingController::Quality() {
    const int highest = static_cast<int>(engine::Quality::Names().size()) - 1;
    const int level = Preferences::GetInt("setting_quality", GameConstants::DEFAULT_QUALITY);
    return level >= 0 && level <= highest ? level : highest;
}
void SettingController::SetQuality(int level) { SetAndSave("setting_quality", level); }

int SettingController::FPS() { return Preferences::GetInt("setting_fps", maxFPS()); }
void SettingController::SetFPS(int frames) { SetAndSave("setting_fps", frames); }
void SettingController::SetFPS() { Screen::SetFrameRate(FPS()); }

int SettingController::maxFPS() {
    const std::vector<int> rates = Screen::RefreshRates();
    return rates.empty() ? -1 : std::ranges::max(rates);
}

void SettingController::ApplySetting() {
    SettingDefaultLanguage();
    Haptics::SetEnabled(isVibration());
    engine::Quality::SetLevel(Quality());
    SetFPS();
}

}  // namespace game
