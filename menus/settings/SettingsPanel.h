#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "ui/CheckBoxAnimation.h"

namespace game {

// Where players set what SettingController keeps: a panel of home, of the mode selection and of a paused play. What is
// changed counts at once. To have it in a scene, place the template menus/settings/Settings; it may leave out any
// setting, with the fields that belong to it.
class SettingsPanel : public Component {
public:
    // --- Sound
    Ref<CheckBoxAnimation> settingSFX, settingMusic, settingGunSFX;
    Ref<CheckBoxAnimation> settingVibration;  // hidden where nothing can vibrate

    void OnSfxClick();
    void OnBgMusicClick();
    void OnGunSFXClick();
    void OnVibrationClick();

    // --- Language: see also LanguageSettingPopup
    Ref<Text> txtLanguageSetting;

    void OnNextLanguageIndex();
    void OnPreviousLanguageIndex();
    void OnUpdateLanguageText();  // translates the panel; the rest of the scene follows when it closes

    // --- Notes and their line
    Ref<CheckBoxAnimation> settingTapAreaTransparent, settingOpponentNote, settingShowNoteSplash, settingCombineNote;
    Ref<Text> txtTapAreaPositionSetting, txtSkylanePlayerSensitivity;

    void OnAddTapAreaPosition();
    void OnMinusTapAreaPosition();
    void OnTapAreaTransparentClick();
    void OnDisPlayOpNoteClick();
    void OnShowNoteSplashClick();
    void OnCombineNoteClick();
    void OnNoteDirectionClick();
    void OnAddSkylaneePlayerSensitivity();
    void OnMinusSkylanePlayerSensitivity();

    // --- By how much the sound is late, for each kind of output
    Ref<Image> buttonInternalSpeaker, buttonHeadphones;  // the one whose delay is shown is green
    Ref<Text> txtDelayTime;

    void OnSelectInternalDeviceSpeakerSetting();
    void OnSelectBluetoothDeviceSpeakerSetting();
    void UpdateAudioOutputDeviceSelected();
    void OnAddDelayTime();
    void OnMinusDelayTime();
    void UpdateDelayTimeText();  // for screens that have changed it

    // --- What is seen
    Ref<CheckBoxAnimation> settingShowHUD, settingShowRating, settingShowCombo, settingShowSongLength,
        settingShowFlashLight, settingShowFPS;
    Ref<Text> txtQualitySetting, txtFPSSetting;

    void OnShowHUDClick();
    void OnShowRatingClick();
    void OnShowComboClick();
    void OnShowSongLengthClick();
    void OnShowFlashLightClick();
    void OnShowFPSClick();
    void OnAddQuality();
    void OnMinusQuality();
    void OnIncreaseFPS();
    void OnDecreaseFPS();

    // --- What is on the device
    void OClearCachedDataButtonClicked();  // what was downloaded

    // --- For makers: hidden from players
    Ref<Object> debugGameObject;
    Ref<CheckBoxAnimation> settingEnableRemoteConfig, settingEnableRemoteConfig_ENABLE_TO_LOAD_SONG_DATA,
        settingEnableRemoteConfig_CHARACTER_CLOUD_URL;

    void OnClearData();  // all that the player has reached, without a question
    void ToogleEnableRemoteConfig();
    void ToggleEnableRemoteConfig_ENABLE_TO_LOAD_SONG_DATA();
    void ToggleEnableRemoteConfig_CHARACTER_CLOUD_URL();

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void RefreshAll();
    void SelectConnectedDevice();
    void StepTapAreaPosition(int by);
    void ApplyTapAreaPosition();
    void StepQuality(int by);
    void ApplyQuality();
    void StepFps(int by);
    void StepSensitivity(float by);
    void StepDelay(int by);
    void StepLanguage(int by);

    std::vector<int> fpsOptions_{30, 60};
    int languageOnEnable_ = 0;
};

}  // namespace game
