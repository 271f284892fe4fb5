#include "menus/home/ModeSelectController.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "media/AudioManager2.h"
#include "tests/content/Catalogues.h"
#include "ui/CommonPopup.h"
#include "ui/SceneLoading.h"
#include "ui/Toast.h"

using namespace game;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

class SongPanel : public FreePlayController {
    void OnEnable() override {}
    void OnStart() override {}
};
DESCRIBE(SongPanel, BASE(FreePlayController))

constexpr const char* scene = R"(<scene>
    <object name="Modes">
        <ModeSelectController selectMode="Difficulty" weekSelect="Weeks" freePlayController="FreePlay"
                              freePlayLandscapeController="Landscape" freePlayTwoBopsterController="Two"
                              achievement="Achievements" subScenes="Challenge, CharacterTest"/>
    </object>
    <object name="Difficulty"><SelectMode/></object>
    <object name="Achievements"/>
    <object name="Weeks" active="false">
        <WeekSelect currentWeek="Name" highScore="Best" gStartGame="Start" gLockWeek="Lock" lockReason="Text" tryWeekText="Text"
                    tWeekItemHolder="Posters" defaultItem="Default"/>
        <object name="Name"><Text/></object><object name="Best"><HighScore/><Text/></object><object name="Start"/><object name="Lock"/><object name="Text"><Text/></object>
        <object name="Posters"><object template="weekselect/Default" active="false"/></object>
    </object>
    <object name="FreePlay" active="false"><SongPanel/></object>
    <object name="Landscape" active="false"><SongPanel/></object>
    <object name="Two" active="false"><SongPanel/></object>
    <object name="Challenge" active="false"/><object name="CharacterTest" active="false"/>
    <object template="ui/CommonPopup"/>
</scene>)";

// Weeks 0 to 2, of which the first is open and the last has to be downloaded.
class Modes : public testing::Test {
protected:
    Modes() {
        const auto songs = Catalogue({{"a", 0}, {"b", 1}, {"c", 1}, {"d", 2}});
        songs->listSong.back().isIncludeInBuild = false;
        level.PrepareListSong(songs);
        Open();
    }

    ModeSelectController& Open() {
        game.Open("ModeSelect4");
        game.Step();
        return *ModeSelectController::ins;
    }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }
    static bool IsCovered() { return SceneLoading::Instance().bg->IsActive(); }
    std::string Reported() { return Files::ReadText((game.DataFolder() / "analytics.txt").string()); }

    Game game{{{"scenes/ModeSelect4.xml", scene},
               {"scenes/Home.xml", "<scene/>"},
               {"scenes/Game.xml", "<scene/>"},
               {"scenes/GameFood.xml", "<scene/>"},
               {"scenes/LevelSelectSkylane.xml", "<scene/>"},
               {"scenes/LevelSelectShottingGame.xml", "<scene/>"},
               {"scenes/LevelSelectCharTestSimulatorV2.xml", "<scene/>"},
               {"scenes/Party.xml", "<scene/>"}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
};

TEST_F(Modes, OpenTheirPanelsOrScenes) {
    using enum GameMode;
    struct Case {
        void (ModeSelectController::*press)();
        GameMode mode;
        const char *leadsTo, *label;  // an object or a scene
        bool takesDifficulty = true;
    };
    using Select = ModeSelectController;
    const Case cases[] = {
        {&Select::OnClickStoryMode, StoryMode, "Weeks", "StoryMode", false},
        {&Select::OnClickStoryModeNoteUp, StoryModeNoteUp, "Weeks", "NoteUp", false},
        {&Select::OnClickFreePlay, FreePlay, "FreePlay", "FreePlay"},
        {&Select::OnClickFreePlayLandscape, FreePlayLandscape, "Landscape", "FreePlayLandscape"},
        {&Select::OnClickFreePlayTwoBopster, TwoBopster, "Two", "TwoBopster"},
        {&Select::OnClickCharacterTestMode, CharacterTest, "CharacterTest", "Character test"},
        {&Select::OnChallengeMenuClicked, Challenge, "Challenge", "Challenge", false},
        {&Select::OnClickFreePlaySkylane, SkylaneFreePlay, "LevelSelectSkylane", "Skylane"},
        {&Select::OnClickFreePlayShottingGame, FreePlayShottingGame, "LevelSelectShottingGame", "Shotting"},
        {&Select::OnClickCharacterTestV2Mode, CharacterTestV2, "LevelSelectCharTestSimulatorV2", "Character test V2"},
        {&Select::OnClickFoodMode, Food, "GameFood", "Food Mode", false},
    };
    for (const Case& c : cases) {
        Preferences::Delete("ModeSelect4subScene");
        level.chosenDifficulty = DifficultMode::normal;
        ModeSelectController& modes = Open();
        modes.selectMode->currentDifficultMode = DifficultMode::hard;
        (modes.*c.press)();
        EXPECT_THAT(Reported(), EndsWith(Format("INavigationMenu:click:{0}\t\n", c.label)));
        if (Scenes::Exists(c.leadsTo)) modes.OnClickStoryMode();  // too late: the way out is taken
        Wait(0.5f);
        EXPECT_TRUE(Scenes::ActiveName() == c.leadsTo || Scenes::FindObject(c.leadsTo)) << c.leadsTo;
        EXPECT_EQ(level.gameMode, c.mode) << c.label;
        EXPECT_EQ(level.chosenDifficulty, c.takesDifficulty ? DifficultMode::hard : DifficultMode::normal) << c.label;
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Modes, ThatAreNotThereChangeNothing) {
    std::filesystem::remove(game.DataFolder().parent_path() / "assets/scenes/GameFood.xml");
    ModeSelectController& modes = *ModeSelectController::ins;
    modes.OnClickFoodMode();
    modes.OnClickEvent("Nowhere");
    Wait(0.5f);
    EXPECT_EQ(Scenes::Find<Toast>()->toastText->text, "Failed");
    EXPECT_EQ(level.gameMode, GameMode::StoryMode);
    EXPECT_FALSE(IsCovered());
    modes.OnClickEvent("Party");
    Wait(0.5f);
    EXPECT_EQ(Scenes::ActiveName(), "Party");
}

TEST_F(Modes, ComeBackWithThePanelThatWasLeft) {
    const auto isOpen = [&](const char* panel) {
        Open();
        return Scenes::FindObject(panel) != nullptr;
    };
    ModeSelectController::ins->OnClickStoryModeNoteUp();
    level.SetGameMode(GameMode::FreePlay);
    EXPECT_TRUE(isOpen("Weeks"));
    EXPECT_EQ(level.gameMode, GameMode::StoryModeNoteUp);
    EXPECT_FALSE(Scenes::FindObject("Achievements"));
    ModeSelectController::ins->OnCloseSubScreen();
    EXPECT_FALSE(isOpen("Weeks"));
    EXPECT_EQ(level.gameMode, GameMode::StoryMode);
}

TEST_F(Modes, OpenTheStoryWhereItWasLeft) {
    level.UnlockWeek(1, GameMode::StoryMode);
    level.UnlockWeek(2, GameMode::StoryMode);
    const struct {
        GameMode mode;
        const char* song;
        int week;
    } cases[] = {{GameMode::StoryMode, "a", 0}, {GameMode::StoryMode, "b", 1}, {GameMode::FreePlay, "b", 2}};
    for (const auto& [played, song, week] : cases) {
        if (played == GameMode::StoryMode) level.currentWeek = week;
        level.StartGame(played, song, false);
        Open().OnClickStoryMode();
        EXPECT_EQ(level.currentWeek, week) << "after " << song << " in " << EnumName(played);
        ModeSelectController::ins->OnCloseSubScreen();
    }
    level.EnterEventMode();
    level.QuitEventMode();
    Open().OnClickStoryMode();
    EXPECT_EQ(level.currentWeek, 2) << "after an event";
    ModeSelectController::ins->OnClickStoryModeNoteUp();
    EXPECT_EQ(level.currentWeek, 0) << "with notes that rise, it has only begun";
    ModeSelectController::ins->OnClickStoryMode();
    EXPECT_EQ(level.currentWeek, 2);
    ModeSelectController::ins->OnClickStoryModeNoteUp();
    ModeSelectController::ins->OnCloseSubScreen();
    Open().OnClickStoryMode();
    EXPECT_EQ(level.currentWeek, 2) << "also by way of another screen";
}

TEST_F(Modes, ShowTheSongsThatAnotherScreenSearchesFor) {
    game.Write("scenes/Real.xml", Files::ReadText(std::filesystem::absolute("assets/scenes/ModeSelect4.xml").string()));
    game.Open("Real");
    for (int visit = 0; visit < 2; ++visit) {  // before the list was ever shown, and while it is
        ModeSelectController::ins->OpenSubScreen("search_b");
        game.Step(3);
        const ListSongController& list = *ModeSelectController::ins->freePlayController->listSongController;
        EXPECT_EQ(list.searchInputField->text, "b");
        ASSERT_EQ(Scenes::FindAll<SongUI>().size(), 1);
        EXPECT_EQ(Scenes::Find<SongUI>()->song->id, "b");
    }
    game.Open("Real");
    game.Step();
    EXPECT_FALSE(Scenes::Find<SongUI>()) << "the search is over";
}

// What comes of two quick presses on a button of the week panel.
TEST_F(Modes, LeadIntoAWeekOnceOrGiveTheScreenBack) {
    using Select = ModeSelectController;
    struct Case {
        int week;
        void (Select::*press)();
        const char *advert, *leadsTo, *toast;
        int unlocks = 1;  // an advert
    };
    const char *none = "There is no advert right now. Please try again later.", *skipped = "The advert was skipped";
    const Case cases[] = {
        {0, &Select::OnClickStartStoryMode, "None", "Game a", ""},
        {1, &Select::OnClickStartStoryMode, "None", "ModeSelect4", ""},
        {7, &Select::OnClickTryWeekWithAds, "Earn", "ModeSelect4", ""},
        {1, &Select::OnClickTryWeekWithAds, "Earn", "Game b", ""},
        {1, &Select::OnClickTryWeekWithAds, "Earn", "Game b", "", 0},
        {1, &Select::OnClickTryWeekWithAds, "None", "ModeSelect4", none},
        {1, &Select::OnClickTryWeekWithAds, "Close", "ModeSelect4", skipped},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(Format("week {0}, advert {1}", c.week, c.advert));
        GameConstants::UNLOCK_WEEK_WITH_ADS = c.unlocks;
        level.SetWeekUnlockStatus(GameMode::StoryMode, 1, 0);
        Select& modes = Open();
        PrepareAdverts(c.advert);
        AudioManager2::Instance().PlayBGMusic("menuTheme");
        modes.OpenSubScreen("StoryMode");
        Wait(1);
        level.currentWeek = c.week;
        (modes.*c.press)();
        (modes.*c.press)();
        Wait(1);
        const bool isPlaying = Scenes::ActiveName() == "Game";
        EXPECT_EQ(Scenes::ActiveName() + (isPlaying ? " " + level.GetCurrentSong()->id : ""), c.leadsTo);
        EXPECT_EQ(level.IsWeekUnlocked(GameMode::StoryMode, 1), isPlaying && c.week == 1 && c.unlocks == 1);
        EXPECT_EQ(IsCovered(), isPlaying) << "until the play is ready";
        const Toast* toast = Scenes::Find<Toast>();
        EXPECT_EQ(toast ? toast->toastText->text : "", c.toast);
        if (isPlaying) continue;
        EXPECT_TRUE(AudioManager2::Instance().IsPlayingBGM());
        level.currentWeek = 0;
        modes.OnClickStartStoryMode();
        Wait(3);  // the toast goes
        EXPECT_EQ(Scenes::ActiveName(), "Game");
    }
}

TEST_F(Modes, TellWhenAWeekCannotBeDownloaded) {
    level.UnlockWeek(2, GameMode::StoryMode);
    AudioManager2::Instance().PlayBGMusic("menuTheme");
    ModeSelectController::ins->OnClickStoryMode();
    ModeSelectController::ins->OnClickStartStoryMode();
    Wait(1);
    EXPECT_FALSE(IsCovered());
    EXPECT_TRUE(AudioManager2::Instance().IsPlayingBGM());
    ASSERT_TRUE(CommonPopup::ins->container->IsActive());
    CommonPopup::ins->button1->Click();
    game.Step(2);
    EXPECT_EQ(Scenes::ActiveName(), "Home");
}

}  // namespace
