// The screen of a play, as the game has it, around a play that only notes what is asked of it.
#include "battle/hud/GameUI.h"

#include "battle/hud/MusicTimeBar.h"
#include "battle/hud/ReplayGame.h"
#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "online/AdsManager.h"
#include "tests/battle/Play.h"
#include "tests/battle/SilentPlay.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class SongPlayer : public MusicPlayer {
public:
    bool IsAudioReady() const override { return true; }
    float GetLength() const override { return 120; }

protected:
    void OnCreate() override {}
};
DESCRIBE(SongPlayer, BASE(Component))

struct GameUITest : testing::Test {
    Game game{{{"scenes/Play.xml", R"(<scene>
        <object name="LevelController"><LevelController songData="catalogue/SongData"/></object>
        <object name="AdsManager"><AdsManager/></object>
        <object name="GameController"><Play/></object>
        <object template="battle/Hud"/>
        <object template="ui/CommonPopup"/></scene>)"}},
              World::Assets::OfTheGameButScenes};
    GameUI* ui = nullptr;
    Play* play = nullptr;
    SilentClock* clock = nullptr;

    void SetUp() override {
        game.Open("Play");
        ui = Scenes::Find<GameUI>();
        play = Scenes::Find<Play>();
        clock = &Object::Create("Clock").Add<SilentClock>();
        clock->musicPlayer = Object::Create("Player").Add<SongPlayer>();
        clock->currentSong = std::make_shared<Song>();
        play->musicController = clock;
        play->gameState = GameState::PLAYING;
        play->baseSpeed = play->boxSpeed = 6;
        EXPECT_THAT(game.problems, IsEmpty());
    }

    // Presses a button of the screen by its name.
    void Press(std::string_view name) {
        Button* found = nullptr;
        for (Button* button : Scenes::FindAll<Button>()) {
            if (button->object().name == name) found = button;
        }
        ASSERT_TRUE(found) << name << " is not on the screen";
        found->Click();
    }
    void PressBackKey() {
        Input::FeedKey("Escape", true);
        Input::FeedKey("Escape", false);
        game.Step(30);
    }
    void OfferAdvert(const char* ending) {
        ServiceSettings::Set("advert.RewardedInterstitial", ending);
        AdsManager::ins->Init(true);
        game.Step(3);
    }
    bool IsShown(std::string_view name) const {
        return ui->object().Find(Format("Screen/{0}", name))->IsActiveInHierarchy();
    }
};

TEST_F(GameUITest, TellsHowThePlayGoes) {
    play->score = 12345;
    play->missCount = 3;
    play->boxSpeed = 9;
    LevelController& level = *LevelController::ins;
    ui->UpdateScoreInfo();
    EXPECT_EQ(ui->textInfo->text, "Juno | Follow Me | Speed: x1.5\nScore: 12,345 | Misses: 3 | Accuracy: 95%");
    level.gameMode = GameMode::FreePlayLandscape;
    level.currentScore = 655;
    ui->UpdateScoreInfo();
    EXPECT_EQ(ui->textInfo->text, "Juno | Follow Me | Speed: x1.5 | Score: 12,345 | Misses: 3 | Accuracy: 95%");
    for (const GameMode mode :
         {GameMode::CharacterTestV2, GameMode::EventMode}) {  // whose songs follow each other, too
        level.gameMode = mode;
        ui->UpdateScoreInfo();
        EXPECT_THAT(ui->textInfo->text, testing::HasSubstr("Score: 12,345")) << EnumName(mode);
    }
    level.gameMode = GameMode::StoryMode;
    ui->UpdateScoreInfo();
    EXPECT_EQ(ui->textInfo->text, "Juno | Follow Me | Speed: x1.5\nStory so far: 13,000 | Misses: 3 | Accuracy: 95%");
    level.gameMode = GameMode::FreePlayLandscape;
    level.isBotPlay = true;
    ui->UpdateScoreInfo();
    EXPECT_EQ(ui->textInfo->text, "BOT PLAY\nJuno | Follow Me | Speed: x1.5");

    level.isBotPlay = false;
    level.GetCurrentSong()->songName = "Vòng quay của tình yêu mãi mãi";
    ui->UpdateScoreInfo();
    EXPECT_THAT(ui->textInfo->text, testing::HasSubstr("Juno | Vòng quay của tình yêu… |"));

    SettingController::SetCurrentLanguage(0);
    ui->UpdateScoreInfo();
    EXPECT_THAT(ui->textInfo->text, testing::HasSubstr("Fehler: 3"));

    ui->infoLine = "{4}: {1}";  // of another mode
    SettingController::SetCurrentLanguage(1);
    ui->UpdateScoreInfo();
    EXPECT_THAT(ui->textInfo->text, testing::EndsWith("…: 3"));
}

TEST_F(GameUITest, ShowsWhatThePlayerWants) {
    const struct {
        int hud, songLength;
        bool isForTwo, health, time, info;
    } cases[] = {{1, 1, false, true, true, true},
                 {1, 0, false, true, false, true},
                 {0, 1, false, false, false, false},
                 {1, 1, true, true, true, false}};
    for (const auto& [hud, songLength, isForTwo, health, time, info] : cases) {
        SettingController::SetShowHUD(hud);
        SettingController::SetShowSongLength(songLength);
        play->isTwoBopsterMode = isForTwo;
        ui->ApplySetting();
        EXPECT_EQ(IsShown("SafeArea/HealthBar"), health);
        EXPECT_EQ(IsShown("SafeArea/Header"), health) << "without bars, notes come from the edge of the screen";
        EXPECT_EQ(IsShown("SafeArea/TimeBar"), time);
        EXPECT_EQ(ui->textInfo->object().IsActive(), info);
    }
    EXPECT_TRUE(ui->buttonPause->IsActive());
    PlayerSaveData::isTutorialPlay = true;
    ui->ApplySetting();
    EXPECT_FALSE(ui->buttonPause->IsActive()) << "the play of the very first start can't be left";
}

TEST_F(GameUITest, CountsInAndBeginsAnewWhenAskedAgain) {
    const auto shown = [this] {
        std::string steps;
        for (const auto& step : ui->listCountDown) steps += step->IsActiveInHierarchy() ? 'x' : '.';
        return steps;
    };
    ui->StartGameCount();
    EXPECT_EQ(shown(), "...x");
    game.Step(6, 0.1f);
    EXPECT_EQ(shown(), "..x.");
    ui->StartGameCount();
    std::vector<std::string> steps;
    for (int i = 0; i < 5; ++i, game.Step(5, 0.1001f)) steps.push_back(shown());
    EXPECT_THAT(steps, ElementsAre("...x", "..x.", ".x..", "x...", "...."));
}

TEST_F(GameUITest, APauseHoldsTheGameTimeUntilThePlayerGoesOn) {
    play->gameSpeed = 1.5f;
    Press("Pause");
    EXPECT_EQ(Time::Scale(), 0);
    Press("Play");
    EXPECT_EQ(Time::Scale(), 1.5f);
    EXPECT_FALSE(IsShown("PauseScreen"));
    EXPECT_THAT(play->seen, ElementsAre("pause", "resume"));

    for (const GameState ended : {GameState::PRE_GAME_OVER, GameState::GAME_OVER}) {
        play->gameState = ended;
        Press("Pause");
        EXPECT_FALSE(IsShown("PauseScreen")) << "a play that has ended can't be paused and go on";
    }
}

TEST_F(GameUITest, WhatIsWantedInAPauseIsSeenWhenThePlayGoesOn) {
    EXPECT_TRUE(IsShown("SafeArea/TimeBar"));
    Press("Pause");
    SettingController::SetShowSongLength(0);
    Press("Play");
    EXPECT_FALSE(IsShown("SafeArea/TimeBar"));

    ui->StartAnimation();
    Press("Pause");
    SettingController::SetShowSongLength(1);
    Press("Play");
    EXPECT_FALSE(IsShown("SafeArea/TimeBar")) << "the stage still shows something";
}

TEST_F(GameUITest, TheBackKeyPausesAndGoesOn) {
    for (const char* what : {"pause", "resume"}) {
        PressBackKey();
        EXPECT_EQ(play->seen.back(), what);
    }
}

TEST_F(GameUITest, ARevivalIsSeenByWhoPressesOkTwice) {
    ui->ShowReplayScreen();
    game.Step(20);
    const Vector2 place(ui->gReplayScreen->Find("Opening/Panel/Buttons/GiveUp")->WorldPosition());
    Input::FeedTouch(0, TouchPhase::Began, place);
    Input::FeedTouch(0, TouchPhase::Ended, place);
    game.Step(5);
    EXPECT_TRUE(IsShown("ReplayScreen"));
}

TEST_F(GameUITest, TheBackKeyRefusesARevival) {
    ui->ShowReplayScreen();
    EXPECT_TRUE(IsShown("ReplayScreen"));
    game.Step(40);
    PressBackKey();
    EXPECT_THAT(play->seen, ElementsAre("lost"));
}

TEST_F(GameUITest, APlayIsPausedWhenThePlayerLeavesTheApplication) {
    play->gameState = GameState::GAME_OVER;
    Engine::Pause(true);
    Engine::Pause(false);
    EXPECT_THAT(play->seen, IsEmpty()) << "an advert before a revival is no reason";
    play->gameState = GameState::PLAYING;
    Engine::Pause(true);
    Engine::Pause(false);
    EXPECT_THAT(play->seen, ElementsAre("pause"));
    EXPECT_TRUE(IsShown("PauseScreen"));
}

TEST_F(GameUITest, OffersARevivalForFreeOrForAnAdvert) {
    play->gameState = GameState::GAME_OVER;
    OfferAdvert("Earn");
    const struct {
        const char* why;
        int launches;
        bool hadFreeOffer;
        float time;
        int dialogType;
        const char *screen, *button;
    } cases[] = {{"the first loss of a new player", 3, false, 40, 0, "ReplayScreen", "ReviveFree"},
                 {"the second one", 3, true, 40, 1, "ReplayScreen", "Revive"},
                 {"a song that has just begun", 9, true, 5, 0, "ReplayScreen", "ReviveFree"},
                 {"an advert can begin by itself", 9, false, 40, 0, "ReplayAutoScreen", "GiveUp"},
                 {"unless the constants forbid it", 9, false, 40, 1, "ReplayScreen", "Revive"}};
    for (const auto& [why, launches, hadFreeOffer, time, dialogType, screen, button] : cases) {
        SCOPED_TRACE(why);
        Preferences::SetInt("number_time_play_game", launches);
        PlayerSaveData::isFreeReplayShown = hadFreeOffer;
        GameConstants::REPLAY_DIALOG_TYPE = dialogType;
        clock->time = time;
        ui->ShowReplayScreen();
        EXPECT_TRUE(IsShown(screen));
        EXPECT_EQ(PlayerSaveData::isFreeReplayShown, hadFreeOffer || std::string_view(button) == "ReviveFree");
        Press(button);
        EXPECT_FALSE(IsShown(screen));
        game.Step(60, 0.1f);
    }
    EXPECT_THAT(play->seen, ElementsAre("revived", "revived", "revived by half", "lost", "revived"));
}

TEST_F(GameUITest, OnlyTheFreeOfferIsMadeWithoutAnAdvert) {
    clock->time = 40;
    ui->ShowReplayScreen();
    game.Step(80, 0.1f);
    EXPECT_TRUE(IsShown("ReplayScreen")) << "there is time to read";
    EXPECT_THAT(play->seen, IsEmpty());
    ui->gReplayScreen->SetActive(false);
    ui->ShowReplayScreen();
    EXPECT_THAT(play->seen, ElementsAre("lost")) << "at once";
    EXPECT_FALSE(IsShown("ReplayScreen") || IsShown("ReplayAutoScreen"));

    play->seen.clear();
    clock->time = 3;
    LevelController::ins->gameMode = GameMode::Food;
    ui->ShowReplayScreen();
    EXPECT_THAT(play->seen, ElementsAre("lost")) << "a meal never goes on for free";
}

TEST_F(GameUITest, ShowsHowFarTheSongIs) {
    const auto& bar = *Scenes::Find<MusicTimeBar>();
    const struct {
        float start, end, time;
        const char* left;
        float share;
    } cases[] = {{0, 0, 45, "01:15", 0.375f}, {30, 90, 45.5f, "45", 15.5f / 60}, {30, 90, 90, "00", 1}};
    for (const auto& [start, end, time, left, share] : cases) {
        clock->currentSong->startTime = start;
        clock->currentSong->endTime = end;
        clock->time = time;
        game.Step();
        EXPECT_EQ(bar.txtTimeLeft->text, left);
        EXPECT_FLOAT_EQ(bar.sliderTime->value, share);
    }
    play->gameState = GameState::PAUSE;
    clock->time = 30;
    game.Step();
    EXPECT_EQ(bar.txtTimeLeft->text, "00") << "it stands still with the play";
}

}  // namespace
