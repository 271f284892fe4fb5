#include "menus/settings/SettingsPanel.h"

#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/cosmetics/SelectedCosmetics.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "core/text/StringUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/draw/Quality.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "engine/services/Device.h"
#include "engine/services/Haptics.h"
#include "engine/storage/Preferences.h"
#include "media/AudioManager2.h"
#include "ui/TextTranslatorUI.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

using Settings = SettingController;

constexpr std::string_view speaker, headphones = "bluetooth";  // as their delays are stored
constexpr std::array<std::string_view, 3> tapAreaPositionLabels{"LOW", "MEDIUM", "HIGH"};

int Wrapped(int index, std::size_t count) {
    const int size = static_cast<int>(count);
    return (index % size + size) % size;
}

void Flip(bool (*isOn)(), void (*set)(int)) { set(!isOn()); }

void Init(const Ref<CheckBoxAnimation>& box, bool isOn) {
    if (box) box->Init(isOn);
}

void Write(const Ref<Text>& label, std::string text) {
    if (label) label->text = std::move(text);
}
void WriteTranslated(const Ref<Text>& label, std::string_view english) {
    if (!label) return;
    label->text = Translated(english);
    label->object().Get<InScriptTextTranslatorUI>()->SetOriginText(std::string(english));
}

// A display may not tell how many frames it shows.
std::string FpsText() { return Settings::FPS() > 0 ? Format("{0}", Settings::FPS()) : "–"; }

void TranslateAll(const std::vector<TextTranslatorUI*>& labels) {
    for (TextTranslatorUI* label : labels) label->OnUpdateTextLandguage();
}

void PlaceTapArea(GameController& play) {
    constexpr float atOnce = 0;  // a movement would wait for the end of the pause
    play.LoadTapAreaPositionConfig();
    play.UpdateTapAreaPosition(atOnce);
}

}  // namespace

// --- Open and closed

void SettingsPanel::OnStart() {
    if (Settings::maxFPS() > 60) fpsOptions_.push_back(Settings::maxFPS());
    RefreshAll();
    if (debugGameObject) debugGameObject->SetActive(Application::IsInDevelopment());
}

void SettingsPanel::RefreshAll() {
    Init(settingSFX, Settings::isSfxOn());
    Init(settingMusic, Settings::isBgMusicOn());
    Init(settingGunSFX, Settings::IsGunSFXOn());
    Init(settingVibration, Settings::isVibration());
    Init(settingTapAreaTransparent, Settings::TapAreaTransparentEnabled());
    Init(settingOpponentNote, Settings::isDisplayOpNote());
    Init(settingShowNoteSplash, Settings::IsShowNoteSplash());
    Init(settingCombineNote, Settings::IsCombineNote());
    Init(settingShowHUD, Settings::IsShowHUD());
    Init(settingShowRating, Settings::IsShowRating());
    Init(settingShowCombo, Settings::IsShowCombo());
    Init(settingShowSongLength, Settings::IsShowSongLength());
    Init(settingShowFlashLight, Settings::isFlashLightEnable());
    Init(settingShowFPS, Settings::IsShowFPS());
    Init(settingEnableRemoteConfig, PlayerSaveData::IsEnableRemoteConfig());
    Init(settingEnableRemoteConfig_ENABLE_TO_LOAD_SONG_DATA, PlayerSaveData::IsEnableRemoteConfigLoadSongData());
    Init(settingEnableRemoteConfig_CHARACTER_CLOUD_URL, PlayerSaveData::IsEnableRemoteConfigCharacterCloudUrl());

    SelectConnectedDevice();
    ApplyQuality();
    Write(txtFPSSetting, FpsText());
    ApplyTapAreaPosition();
    OnUpdateLanguageText();
}

void SettingsPanel::OnEnable() {
    languageOnEnable_ = Settings::CurrentLanguage();
    SelectConnectedDevice();  // headphones may have come since the last time
    if (settingVibration) settingVibration->object().SetActive(Haptics::AreThere());
}

void SettingsPanel::OnDisable() {
    Preferences::Save();
    const auto& play = GameController::THIS;
    if (play) {
        play->LoadNoteTimeDelayConfig();
        PlaceTapArea(*play);  // and with it all notes, for the new delay
    }
    if (Settings::CurrentLanguage() == languageOnEnable_) return;
    TranslateAll(Scenes::FindAll<TextTranslatorUI>(Search::IncludeInactive));
    if (play) play->gameUI->UpdateScoreInfo();
}

// --- Sound

void SettingsPanel::OnSfxClick() {
    Flip(Settings::isSfxOn, Settings::SetSfxOn);
    AudioManager2::Instance().EffectOn(Settings::isSfxOn());
}
void SettingsPanel::OnBgMusicClick() {
    Flip(Settings::isBgMusicOn, Settings::SetBgMusicOn);
    AudioManager2::Instance().MusicOn(Settings::isBgMusicOn());
}
void SettingsPanel::OnGunSFXClick() { Flip(Settings::IsGunSFXOn, Settings::SetGunSFXOn); }
void SettingsPanel::OnVibrationClick() { Flip(Settings::isVibration, Settings::SetVibration); }

// --- Language

void SettingsPanel::OnNextLanguageIndex() { StepLanguage(1); }
void SettingsPanel::OnPreviousLanguageIndex() { StepLanguage(-1); }

void SettingsPanel::StepLanguage(int by) {
    Settings::SetCurrentLanguage(Wrapped(Settings::CurrentLanguage() + by, GameConstants::LANGUAGE_CODES.size()));
    OnUpdateLanguageText();
}

void SettingsPanel::OnUpdateLanguageText() {
    Write(txtLanguageSetting, Settings::CurrentLanguageName());
    Write(txtSkylanePlayerSensitivity, StringUtil::FormatNumber(Settings::PlayerSensitivity(), "0.#"));
    TranslateAll(object().GetAllInChildren<TextTranslatorUI>(Search::IncludeInactive));
}

// --- Notes and their line

void SettingsPanel::OnAddTapAreaPosition() { StepTapAreaPosition(1); }
void SettingsPanel::OnMinusTapAreaPosition() { StepTapAreaPosition(-1); }

void SettingsPanel::StepTapAreaPosition(int by) {
    Settings::SetTapAreaPositionSetting(Wrapped(Settings::TapAreaPositionSetting() + by, tapAreaPositionLabels.size()));
    ApplyTapAreaPosition();
}

void SettingsPanel::ApplyTapAreaPosition() {
    const auto position = static_cast<std::size_t>(Settings::TapAreaPositionSetting());
    WriteTranslated(txtTapAreaPositionSetting, tapAreaPositionLabels[position]);
    const auto& play = GameController::THIS;
    if (play && !play->IsHasNoteDownToUp()) PlaceTapArea(*play);
}

void SettingsPanel::OnTapAreaTransparentClick() {
    Flip(Settings::TapAreaTransparentEnabled, Settings::SetTapAreaTransparentEnabled);
    if (GameController::THIS) GameController::THIS->SetTapAreaTransparent();
}

void SettingsPanel::OnDisPlayOpNoteClick() { Flip(Settings::isDisplayOpNote, Settings::SetDisplayOpNote); }
void SettingsPanel::OnShowNoteSplashClick() { Flip(Settings::IsShowNoteSplash, Settings::SetShowNoteSplash); }
void SettingsPanel::OnCombineNoteClick() { Flip(Settings::IsCombineNote, Settings::SetCombineNote); }
void SettingsPanel::OnNoteDirectionClick() {
    Settings::SetCurrentNoteDirection(Settings::CurrentNoteDirection() == 1 ? 0 : 1);
}

void SettingsPanel::OnAddSkylaneePlayerSensitivity() { StepSensitivity(0.1f); }
void SettingsPanel::OnMinusSkylanePlayerSensitivity() { StepSensitivity(-0.1f); }

void SettingsPanel::StepSensitivity(float by) {
    const float wanted = std::clamp(Settings::PlayerSensitivity() + by, 0.5f, 10.0f);
    Settings::SetPlayerSensitivity(std::nearbyint(wanted * 10) / 10);
    Write(txtSkylanePlayerSensitivity, StringUtil::FormatNumber(Settings::PlayerSensitivity(), "0.#"));
}

// --- By how much the sound is late

void SettingsPanel::SelectConnectedDevice() {
    const bool isWireless = GameConstants::ADJUST_LATENCY_ENABLE >= 1 && Device::IsBluetoothAudioConnected();
    Settings::CurrentAudioOutputDeviceSelected = isWireless ? headphones : speaker;
    UpdateAudioOutputDeviceSelected();
}

void SettingsPanel::OnSelectInternalDeviceSpeakerSetting() {
    Settings::CurrentAudioOutputDeviceSelected = speaker;
    UpdateAudioOutputDeviceSelected();
}
void SettingsPanel::OnSelectBluetoothDeviceSpeakerSetting() {
    Settings::CurrentAudioOutputDeviceSelected = headphones;
    UpdateAudioOutputDeviceSelected();
}

void SettingsPanel::UpdateAudioOutputDeviceSelected() {
    constexpr Color selected{0, 1, 0, 1}, other{58 / 255.0f, 44 / 255.0f, 120 / 255.0f, 1};
    const bool isSpeaker = Settings::CurrentAudioOutputDeviceSelected == speaker;
    if (buttonInternalSpeaker) buttonInternalSpeaker->color = isSpeaker ? selected : other;
    if (buttonHeadphones) buttonHeadphones->color = isSpeaker ? other : selected;
    UpdateDelayTimeText();
}

void SettingsPanel::OnAddDelayTime() { StepDelay(1); }
void SettingsPanel::OnMinusDelayTime() { StepDelay(-1); }

void SettingsPanel::StepDelay(int by) {
    const std::string& device = Settings::CurrentAudioOutputDeviceSelected;
    const auto step = static_cast<float>(by * GameConstants::LATENCY_STEP_MS);
    const auto most = static_cast<float>(GameConstants::MAX_LATENCY_MS);
    Settings::SetTimeNoteDelay(std::clamp(Settings::GetTimeNoteDelay(device) + step, -most, most), device);
    UpdateDelayTimeText();
}

void SettingsPanel::UpdateDelayTimeText() {
    const float delay = Settings::GetTimeNoteDelay(Settings::CurrentAudioOutputDeviceSelected);
    Write(txtDelayTime, Format("{0}ms", static_cast<int>(std::floor(delay))));
}

// --- What is seen

void SettingsPanel::OnShowHUDClick() { Flip(Settings::IsShowHUD, Settings::SetShowHUD); }
void SettingsPanel::OnShowRatingClick() { Flip(Settings::IsShowRating, Settings::SetShowRating); }
void SettingsPanel::OnShowComboClick() { Flip(Settings::IsShowCombo, Settings::SetShowCombo); }
void SettingsPanel::OnShowSongLengthClick() { Flip(Settings::IsShowSongLength, Settings::SetShowSongLength); }
void SettingsPanel::OnShowFlashLightClick() {
    Flip(Settings::isFlashLightEnable, Settings::SetFlashLightEnable);
    if (GameController::THIS) GameController::THIS->SetTapAreaTransparent();
}
void SettingsPanel::OnShowFPSClick() { Flip(Settings::IsShowFPS, Settings::SetShowFPS); }

void SettingsPanel::OnAddQuality() { StepQuality(1); }
void SettingsPanel::OnMinusQuality() { StepQuality(-1); }

void SettingsPanel::StepQuality(int by) {
    Settings::SetQuality(Wrapped(Settings::Quality() + by, engine::Quality::Names().size()));
    ApplyQuality();
}

void SettingsPanel::ApplyQuality() {
    const int level = Settings::Quality();
    WriteTranslated(txtQualitySetting, engine::Quality::Names()[static_cast<std::size_t>(level)]);
    engine::Quality::SetLevel(level);
}

void SettingsPanel::OnIncreaseFPS() { StepFps(1); }
void SettingsPanel::OnDecreaseFPS() { StepFps(-1); }

// From a rate that is none of the options, one way leads to the first of them, and the other to the last.
void SettingsPanel::StepFps(int by) {
    const auto current = std::ranges::find(fpsOptions_, Settings::FPS());
    const int index =
        current == fpsOptions_.end() ? (by > 0 ? -1 : 0) : static_cast<int>(current - fpsOptions_.begin());
    const int next = Wrapped(index + by, fpsOptions_.size());
    Settings::SetFPS(fpsOptions_[static_cast<std::size_t>(next)]);
    Settings::SetFPS();
    Write(txtFPSSetting, FpsText());
}

// --- What is on the device

void SettingsPanel::OClearCachedDataButtonClicked() {
    if (LevelController::ins) LevelController::ins->ClearAllCachedSongAssets();
    SelectedCharacterResource::Instance().DeleteAllDownloadedAssetFiles();
    SelectedHealthBarResource::Instance().DeleteAllDownloadedAssetFiles();
    SelectedNoteResource::Instance().DeleteAllDownloadedAssetFiles();
    ToastManager::Tell("Successfully");
}

// --- For makers

// Every scene file could call it, also one that players get from a server.
void SettingsPanel::OnClearData() {
    if (Application::IsInDevelopment()) Preferences::DeleteAll();
}
void SettingsPanel::ToogleEnableRemoteConfig() {
    PlayerSaveData::SetEnableRemoteConfig(!PlayerSaveData::IsEnableRemoteConfig());
}
void SettingsPanel::ToggleEnableRemoteConfig_ENABLE_TO_LOAD_SONG_DATA() {
    PlayerSaveData::SetEnableRemoteConfigLoadSongData(!PlayerSaveData::IsEnableRemoteConfigLoadSongData());
}
void SettingsPanel::ToggleEnableRemoteConfig_CHARACTER_CLOUD_URL() {
    PlayerSaveData::SetEnableRemoteConfigCharacterCloudUrl(!PlayerSaveData::IsEnableRemoteConfigCharacterCloudUrl());
}

DESCRIBE(SettingsPanel,
         BASE(Component) FIELDS(settingSFX, settingMusic, settingGunSFX, settingVibration, txtLanguageSetting,
                                settingTapAreaTransparent, settingOpponentNote, settingShowNoteSplash,
                                settingCombineNote, txtTapAreaPositionSetting, txtSkylanePlayerSensitivity,
                                buttonInternalSpeaker, buttonHeadphones, txtDelayTime, settingShowHUD,
                                settingShowRating, settingShowCombo, settingShowSongLength, settingShowFlashLight,
                                settingShowFPS, txtQualitySetting, txtFPSSetting, debugGameObject,
                                settingEnableRemoteConfig, settingEnableRemoteConfig_ENABLE_TO_LOAD_SONG_DATA,
                                settingEnableRemoteConfig_CHARACTER_CLOUD_URL)
             HANDLERS(OnSfxClick, OnBgMusicClick, OnGunSFXClick, OnVibrationClick, OnNextLanguageIndex,
                      OnPreviousLanguageIndex, OnUpdateLanguageText, OnAddTapAreaPosition, OnMinusTapAreaPosition,
                      OnTapAreaTransparentClick, OnDisPlayOpNoteClick, OnShowNoteSplashClick, OnCombineNoteClick,
                      OnNoteDirectionClick, OnAddSkylaneePlayerSensitivity, OnMinusSkylanePlayerSensitivity,
                      OnSelectInternalDeviceSpeakerSetting, OnSelectBluetoothDeviceSpeakerSetting, OnAddDelayTime,
                      OnMinusDelayTime, OnShowHUDClick, OnShowRatingClick, OnShowComboClick, OnShowSongLengthClick,
                      OnShowFlashLightClick, OnShowFPSClick, OnAddQuality, OnMinusQuality, OnIncreaseFPS, OnDecreaseFPS,
                      OClearCachedDataButtonClicked, OnClearData, ToogleEnableRemoteConfig,
                      ToggleEnableRemoteConfig_ENABLE_TO_LOAD_SONG_DATA, ToggleEnableRemoteConfig_CHARACTER_CLOUD_URL))

}  // namespace game
