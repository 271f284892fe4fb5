#include "core/settings/SettingController.h"

#include "core/GameConstants.h"
#include "engine/draw/Quality.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Preferences.h"
#include "engine/window/Screen.h"
#include "tests/Game.h"

using namespace game;
using Settings = SettingController;

TEST(SettingController, EverySwitchIsOnUntilItsKeySaysOtherwise) {
    const struct {
        std::string key;
        bool (*get)();
        void (*set)(int on);
    } switches[] = {
        {"isSfxOn", Settings::isSfxOn, Settings::SetSfxOn},
        {"isBgMusicOn", Settings::isBgMusicOn, Settings::SetBgMusicOn},
        {"isGunSFXOn", Settings::IsGunSFXOn, Settings::SetGunSFXOn},
        {"isVibration", Settings::isVibration, Settings::SetVibration},
        {"isDisplayOpNote", Settings::isDisplayOpNote, Settings::SetDisplayOpNote},
        {"is_combine_note", Settings::IsCombineNote, Settings::SetCombineNote},
        {"tap_area_transparent", Settings::TapAreaTransparentEnabled, Settings::SetTapAreaTransparentEnabled},
        {"is_show_note_splash", Settings::IsShowNoteSplash, Settings::SetShowNoteSplash},
        {"IsFlashLightEnable", Settings::isFlashLightEnable, Settings::SetFlashLightEnable},
        {"is_show_hud", Settings::IsShowHUD, Settings::SetShowHUD},
        {"is_show_rating", Settings::IsShowRating, Settings::SetShowRating},
        {"is_show_combo", Settings::IsShowCombo, Settings::SetShowCombo},
        {"is_show_song_length", Settings::IsShowSongLength, Settings::SetShowSongLength},
        {"is_show_fps", Settings::IsShowFPS, Settings::SetShowFPS},
    };
    Game game;
    for (const auto& [key, get, set] : switches) {
        EXPECT_TRUE(get()) << key;
        Preferences::SetInt(key, 0);
        EXPECT_FALSE(get()) << key;
        set(1);
        EXPECT_EQ(Preferences::GetInt(key), 1) << key;
    }
}

TEST(SettingController, NothingOfTheHudIsShownWithoutIt) {
    Game game;
    const auto shown = [] {
        return std::vector{Settings::IsShowRatingStatus(), Settings::IsShowComboStatus(),
                           Settings::IsShowSongLengthStatus(), Settings::IsShowFPSStatus()};
    };
    EXPECT_EQ(shown(), std::vector(4, true));
    Settings::SetShowHUD(0);
    EXPECT_EQ(shown(), std::vector(4, false));
}

TEST(SettingController, ChoicesStandUnderTheirKeys) {
    const struct {
        std::string key;
        int (*get)();
        void (*set)(int value);
        int first;
    } choices[] = {
        {"currentNoteDirection", Settings::CurrentNoteDirection, Settings::SetCurrentNoteDirection, 0},
        {"tap_area_position", Settings::TapAreaPositionSetting, Settings::SetTapAreaPositionSetting, 1},
        {"setting_quality", Settings::Quality, Settings::SetQuality, 2},
        {"setting_fps", Settings::FPS, Settings::SetFPS, -1},
        {"CurrentLanguage", Settings::CurrentLanguage, Settings::SetCurrentLanguage, 1},
    };
    Game game;
    for (const auto& [key, get, set, first] : choices) {
        EXPECT_EQ(get(), first) << key;
        set(0);
        EXPECT_EQ(Preferences::GetInt(key, -1), 0) << key;
        EXPECT_EQ(get(), 0) << key;
    }
    EXPECT_EQ(Settings::PlayerSensitivity(), 2.7f);
    Settings::SetPlayerSensitivity(3);
    EXPECT_EQ(Preferences::GetFloat("player_sensitivity"), 3);
}

TEST(SettingController, TheTapLineHasThreeHeights) {
    Game game;
    for (const auto& [setting, height] : {std::pair(0, -3.9f), {1, -2.9f}, {2, -1.9f}, {7, -3.9f}}) {
        Settings::SetTapAreaPositionSetting(setting);
        EXPECT_EQ(Settings::TapAreaPosition(), height) << setting;
    }
}

TEST(SettingController, EachSoundOutputHasItsDelay) {
    Game game;
    EXPECT_EQ(Settings::GetTimeNoteDelay(""), 0);
    EXPECT_EQ(Settings::GetTimeNoteDelay("bluetooth"), 400);
    Settings::SetTimeNoteDelay(-20, "");
    Settings::SetTimeNoteDelay(250, "bluetooth");
    EXPECT_EQ(Preferences::GetFloat("timeNoteDelay"), -20);
    EXPECT_EQ(Preferences::GetFloat("timeNoteDelaybluetooth"), 250);
    GameConstants::MAX_LATENCY_MS = 100;
    EXPECT_EQ(Settings::GetTimeNoteDelay("bluetooth"), 250) << "the player has measured it";
}

TEST(SettingController, TheFirstLanguageIsThatOfTheDevice) {
    const std::pair<std::string, std::string> cases[] = {
        {"de", "de"}, {"en", "en"}, {"es", "es"}, {"fr", "fr"}, {"it", "it"}, {"ja", "ja"},
        {"ko", "ko"}, {"pt", "pt"}, {"ru", "ru"}, {"vi", "vi"}, {"nl", "en"}, {"zh", "zh-CN"},
    };
    for (const auto& [device, code] : cases) {
        Game game;
        ServiceSettings::Set("device.language", device);
        Settings::SettingDefaultLanguage();
        EXPECT_EQ(Settings::CurrentLanguageCode(), code) << device;
        Settings::SetCurrentLanguage(9);
        Settings::SettingDefaultLanguage();
        EXPECT_EQ(Settings::CurrentLanguageName(), "Tiếng Việt") << "the player has chosen";
    }
}

TEST(SettingController, StoredNumbersOutsideTheirListsDoNoHarm) {
    Game game;
    for (const int wild : {-1, 11, 1000000}) {
        Preferences::SetInt("CurrentLanguage", wild);
        Preferences::SetInt("setting_quality", wild);
        EXPECT_EQ(Settings::CurrentLanguageCode(), "en") << wild;
        EXPECT_EQ(Settings::CurrentLanguageName(), "English") << wild;
        EXPECT_EQ(Settings::Quality(), 2) << wild;
        Preferences::SetInt("tap_area_position", wild);
        EXPECT_EQ(Settings::TapAreaPositionSetting(), 0) << wild;
    }
}

TEST(SettingController, TheGameRunsAsItIsSet) {
    Game game;
    Settings::SetQuality(0);
    Settings::SetFPS(30);
    Settings::SetVibration(0);
    Settings::ApplySetting();
    EXPECT_EQ(Quality::Level(), 0);
    EXPECT_EQ(Screen::FrameRate(), 30);
    EXPECT_EQ(ServiceSettings::Text("haptics"), "false");
    Quality::SetLevel(2);
}
