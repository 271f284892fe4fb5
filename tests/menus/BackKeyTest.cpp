#include "content/profile/PlayerSaveData.h"
#include "engine/input/Input.h"
#include "menus/bonus/LoginBonusController.h"
#include "menus/home/ExitGamePopup.h"
#include "menus/home/ModeSelectController.h"
#include "menus/settings/SettingsPanel.h"
#include "modes/two/TwoBopsterSongUIDetail.h"
#include "tests/Game.h"
#include "ui/CommonPopup.h"

using namespace game;

namespace {

struct BackKey : testing::Test {
    Game game{{}, World::Assets::OfTheGame};

    void OpenLongEnough(const std::string& scene) {
        game.Open(scene);
        game.Step(60);
    }
    void Press() {
        Input::FeedKey("Escape", true);
        Input::FeedKey("Escape", false);
        game.Step(60);
    }
};

TEST_F(BackKey, LeadsBackUnlessAMessageLiesOverTheScreen) {
    OpenLongEnough("ModeSelect4");
    CommonPopup::ins->Show("Title", "Message", "Yes", {}, false);
    Press();
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
    CommonPopup::ins->Hide();
    Press();
    EXPECT_EQ(Scenes::ActiveName(), "Home");
    EXPECT_FALSE(Scenes::Find<ExitGamePopup>()->gShow->IsActive()) << "one press, one step back";
}

TEST_F(BackKey, ClosesAPanelBeforeItLeadsHome) {
    PlayerSaveData::isLoginBonusPopupShown = true;  // it would lie over the second panel
    for (const auto open : {&ModeSelectController::OnClickStoryMode, &ModeSelectController::OnClickFreePlay}) {
        OpenLongEnough("ModeSelect4");
        EXPECT_TRUE(Scenes::FindObject("Screen/SafeArea/Modes")) << "the panel of the last visit was closed";
        (ModeSelectController::ins.Get()->*open)();
        game.Step(30);
        EXPECT_FALSE(Scenes::FindObject("Screen/SafeArea/Modes"));
        Press();
        EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
        EXPECT_TRUE(Scenes::FindObject("Screen/SafeArea/Modes"));
        Press();
        EXPECT_EQ(Scenes::ActiveName(), "Home");
    }
}

TEST_F(BackKey, ClosesWhatATouchBesideItCloses) {
    OpenLongEnough("ModeSelect4");
    CommonPopup::ins->Show("Title", "Message", "Yes", {}, true);
    for (const Ref<Object>& popup : {CommonPopup::ins->container, TwoBopsterSongUIDetail::ins->container}) {
        popup->SetActive(true);
        game.Step();
        Press();
        EXPECT_FALSE(popup->IsActive()) << popup->Parent()->name;
        EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
    }
}

TEST_F(BackKey, ClosesTheDailyBonusAndPressesNothingBehindIt) {
    OpenLongEnough("ModeSelect4");
    Scenes::Find<LoginBonusController>()->ShowLoginBonusPopup();
    game.Step(30);
    Press();
    EXPECT_FALSE(Scenes::Find<LoginBonusPopup>());
    EXPECT_TRUE(Scenes::FindObject("Screen/SafeArea/Modes"));
}

TEST_F(BackKey, ClosesTheSettingsBeforeItAsksOnHome) {
    OpenLongEnough("Home");
    Object& settings = Scenes::Find<SettingsPanel>(Search::IncludeInactive)->object();
    Object& languages = *settings.Find("SafeArea/Languages");
    settings.SetActive(true);
    languages.SetActive(true);
    game.Step();
    Press();
    EXPECT_FALSE(languages.IsActive());
    EXPECT_TRUE(settings.IsActive());
    Press();
    EXPECT_FALSE(settings.IsActive());
    const Object& question = *Scenes::Find<ExitGamePopup>()->gShow;
    EXPECT_FALSE(question.IsActive());
    Press();
    EXPECT_TRUE(question.IsActive());
}

TEST_F(BackKey, ClosesAMessageBeforeItAsksOnHome) {
    OpenLongEnough("Home");
    CommonPopup::ins->Show("Title", "Message", "Yes", {}, true);
    const Object& question = *Scenes::Find<ExitGamePopup>()->gShow;
    Press();
    EXPECT_FALSE(CommonPopup::ins->container->IsActive());
    EXPECT_FALSE(question.IsActive());
    CommonPopup::ins->Show("Title", "Message", "Yes", {}, false);
    Press();
    EXPECT_TRUE(CommonPopup::ins->container->IsActive()) << "it wants an answer";
    EXPECT_FALSE(question.IsActive());
}

TEST_F(BackKey, AsksOnHomeAndATouchBesideTheQuestionStays) {
    OpenLongEnough("Home");
    Press();
    EXPECT_TRUE(Scenes::Find<ExitGamePopup>()->gShow->IsActive());
    Input::FeedTouch(1, TouchPhase::Began, {360, 1200});
    Input::FeedTouch(1, TouchPhase::Ended, {360, 1200});
    game.Step(5);
    EXPECT_FALSE(Scenes::Find<ExitGamePopup>()->gShow->IsActive());
}

}  // namespace
