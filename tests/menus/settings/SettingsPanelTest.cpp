#include "menus/settings/SettingsPanel.h"

#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/interface/Button.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "media/AudioManager2.h"
#include "menus/home/GameVersionInfo.h"
#include "tests/Game.h"
#include "ui/TabController.h"
#include "ui/Toast.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

namespace {

class Settings : public testing::Test {
protected:
    Settings() { OpenScene("Home"); }

    void OpenScene(const std::string& scene) {
        game.Open(scene);
        panel = Scenes::Find<SettingsPanel>(Search::IncludeInactive);
    }

    void Open() {
        panel->object().SetActive(true);
        game.Step();
    }
    void Close() {
        panel->object().SetActive(false);
        game.Step();
    }
    void Press(const std::string& option) {
        panel->object().Find("SafeArea/Page/Groups/" + option)->Get<Button>()->Click();
        game.Step();
    }
    std::string LabelBelow() const { return Scenes::FindObject("Screen/SafeArea/Play/Label")->Get<Text>()->text; }

    Game game{{}, World::Assets::OfTheGame};
    Ref<SettingsPanel> panel;
};

TEST_F(Settings, AreSteppedThroughRoundAndRoundOrUpToTheirEnds) {
    Preferences::SetInt("setting_fps", 60);
    Open();
    const struct {
        std::string option;
        Ref<Text> shown;
        std::vector<std::string> onNext;  // the first is what stands there
    } cases[] = {
        {"Notes/Card/Height", panel->txtTapAreaPositionSetting, {"Medium", "High", "Low", "Medium"}},
        {"Picture/Card/Quality", panel->txtQualitySetting, {"High", "Low", "Medium", "High"}},
        {"Picture/Card/Frames", panel->txtFPSSetting, {"60", "30", "60"}},
        {"Timing/Card/Delay", panel->txtDelayTime, {"0ms", "10ms", "20ms"}},
        {"Notes/Card/Sensitivity", panel->txtSkylanePlayerSensitivity, {"2.7", "2.8", "2.9"}},
    };
    for (const auto& [option, shown, onNext] : cases) {
        EXPECT_EQ(shown->text, onNext.front()) << option;
        for (std::size_t i = 1; i < onNext.size(); ++i) {
            Press(option + "/Steps/Next");
            EXPECT_EQ(shown->text, onNext[i]) << option;
        }
        for (std::size_t i = onNext.size() - 1; i > 0; --i) {
            Press(option + "/Steps/Previous");
            EXPECT_EQ(shown->text, onNext[i - 1]) << option;
        }
    }

    SettingController::SetPlayerSensitivity(9.95f);
    panel->OnAddSkylaneePlayerSensitivity();
    EXPECT_EQ(panel->txtSkylanePlayerSensitivity->text, "10");
    SettingController::SetTimeNoteDelay(-995, "");
    panel->OnMinusDelayTime();
    EXPECT_EQ(panel->txtDelayTime->text, "-1000ms");
}

TEST_F(Settings, AreForgottenForMakersOnly) {
    Preferences::SetInt("coins", 7);
    panel->OnClearData();
    EXPECT_EQ(Preferences::GetInt("coins"), 7) << "a stage from a server may call it";
    ServiceSettings::Set("application.development", "true");
    panel->OnClearData();
    EXPECT_EQ(Preferences::GetInt("coins"), 0);
}

TEST_F(Settings, OfEachOutputHaveTheirOwnDelay) {
    Open();
    const Color lit{0, 1, 0, 1}, dark = *Color::Parse("#3A2C78");
    EXPECT_EQ(panel->buttonInternalSpeaker->color, lit);
    Press("Timing/Card/Devices/Headphones");
    EXPECT_EQ(panel->txtDelayTime->text, "400ms");
    EXPECT_EQ(panel->buttonInternalSpeaker->color, dark);
    EXPECT_EQ(panel->buttonHeadphones->color, lit);
    Press("Timing/Card/Delay/Steps/Previous");
    Press("Timing/Card/Devices/Speaker");
    EXPECT_EQ(panel->txtDelayTime->text, "0ms");

    Close();
    ServiceSettings::Set("device.bluetooth", "true");
    Open();
    EXPECT_EQ(panel->txtDelayTime->text, "390ms") << "the headphones have come since the last time";
}

TEST_F(Settings, AreHeardAndShownAgainWhenTheSceneOpensAnew) {
    Open();
    Press("Sound/Card/Music");
    Press("Sound/Card/Effects");
    EXPECT_EQ(AudioManager2::Instance().musicVolume(), 0);
    EXPECT_EQ(AudioManager2::Instance().sfxVolume(), 0);
    Press("Sound/Card/Effects");
    EXPECT_GT(AudioManager2::Instance().sfxVolume(), 0);

    OpenScene("ModeSelect4");
    Open();
    EXPECT_FALSE(panel->settingMusic->isEnable);
    EXPECT_TRUE(panel->settingSFX->isEnable);
}

TEST_F(Settings, ChangeTheLanguageOfAllThatIsSeen) {
    Open();
    const Text& title = *panel->object().Find("SafeArea/Header/Room/Title")->Get<Text>();
    const auto& codes = GameConstants::LANGUAGE_CODES;
    EXPECT_EQ(title.text, "Settings");
    Press("Language/Card/Steps/Previous");
    EXPECT_EQ(title.text, "Einstellungen");
    EXPECT_EQ(panel->txtTapAreaPositionSetting->text, "Mitte");
    Press("Language/Card/Steps/Previous");
    EXPECT_EQ(SettingController::CurrentLanguageCode(), codes.back());
    Press("Language/Card/Steps/Next");
    EXPECT_EQ(SettingController::CurrentLanguageCode(), codes.front());
    Close();
    EXPECT_EQ(LabelBelow(), "SPIELEN");
    EXPECT_THAT(Scenes::Find<GameVersionInfo>()->gameVersionText->text, StartsWith("Version "));
}

TEST_F(Settings, OutliveAnEmptyBattery) {
    const std::string file = (game.DataFolder() / "preferences.db").string();
    Open();
    Press("Sound/Card/GunSFX");
    EXPECT_THAT(Files::ReadText(file), Not(HasSubstr("isGunSFXOn")));
    Close();
    EXPECT_THAT(Files::ReadText(file), HasSubstr("isGunSFXOn"));
}

TEST_F(Settings, ListAllLanguages) {
    Open();
    for (int opening = 0; opening < 2; ++opening) {
        Press("Language/Card/Steps/Options");
        const auto tabs = panel->object().GetAllInChildren<TabHeader>();
        ASSERT_EQ(tabs.size(), GameConstants::LANGUAGE_NAMES.size());
        const auto marked = [&] {
            std::vector<std::string> names;
            for (const TabHeader* tab : tabs) {
                if (tab->active) names.push_back(tab->text->text);
            }
            return names;
        };
        EXPECT_THAT(marked(), ElementsAre(opening == 0 ? "English" : "Français"));
        tabs[3]->object().Get<Button>()->Click();
        EXPECT_THAT(marked(), ElementsAre("Français"));
        EXPECT_EQ(panel->txtLanguageSetting->text, "Français");
        panel->object().Find("SafeArea/Languages/Panel/Close")->Get<Button>()->Click();
        game.Step();
    }
    Close();
    EXPECT_EQ(LabelBelow(), "JOUER");
}

TEST_F(Settings, LeaveNothingHalfDoneWhenTheGameEnds) {
    Open();
    Press("Language/Card/Steps/Previous");  // its closing translates the scenes, which are about to go
}

TEST_F(Settings, TellWhenTheDownloadsAreGone) {
    Open();
    Press("Device/Card/ClearDownloads");
    EXPECT_EQ(Scenes::Find<Toast>()->toastText->text, "Done");
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Settings, ShowPlayersNothingOfTheMakers) {
    Open();
    EXPECT_FALSE(panel->debugGameObject->IsActive());
    const Object& policy = *panel->object().Find("SafeArea/Page/Groups/Device/Card/PrivacyPolicy");
    EXPECT_FALSE(policy.IsActive()) << "there is none yet";
}

}  // namespace
