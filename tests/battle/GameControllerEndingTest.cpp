#include <algorithm>

#include "battle/hud/PauseGameUI.h"
#include "content/ActiveBoosts.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "debug/InGameDebugController.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "media/AudioManager2.h"
#include "menus/settings/RecommendAdjustLatencyDialog.h"
#include "online/AdsManager.h"
#include "tests/battle/SilentPlay.h"
#include "tests/content/Catalogues.h"
#include "tests/engine/web/WebServer.h"

using namespace game;
using testing::IsEmpty;

namespace {

class Endings : public SilentPlayTest {
protected:
    Endings() : SilentPlayTest({{"moves.xml", R"(<AnimatorController><state name="Bow"/></AnimatorController>)"}}) {
        ServiceSettings::Set("advert.RewardedInterstitial", "Earn");  // so that a revival is offered
        AdsManager::ins->Init(true);
        game.Step(3);
    }

    // Something that the stage shows for a second.
    void AddAnimation(std::vector<Ref<Object>>& list) {
        Object& object = Object::Create("Show", &stage->object());
        object.SetActive(false);
        object.Add<Animator>().controller = Resources::Load<AnimatorController>("moves");
        list.push_back(object);
    }
    void Lose() {
        play->PreGameOver();
        Wait(0.1f);
    }
};

using Press = std::function<void(SilentPlay&)>;
const std::pair<const char*, Press> presses[] = {{"end", [](auto& p) { p.EndSong(); }},
                                                 {"skip", [](auto& p) { p.SkipAnimation(); }},
                                                 {"skip all", [](auto& p) { p.SkipAnimationOld(); }},
                                                 {"die", [](auto& p) { p.PreGameOver(); }},
                                                 {"revive", [](auto& p) { p.Revival(false); }},
                                                 {"give up", [](auto& p) { p.gameOver(); }},
                                                 {"pause", [](auto& p) { p.PauseGame(); }},
                                                 {"resume", [](auto& p) { p.ResumeGame(); }},
                                                 {"home", [](auto& p) { p.GoToHome(); }},
                                                 {"next", [](auto& p) { p.NextLevel(); }},
                                                 {"replay", [](auto& p) { p.ReplayLevel(); }}};

TEST_F(Endings, CountOnceWhateverThePlayerPresses) {
    struct Case {
        std::string pressed;  // one after another, each twice
        std::string scene;
        int coins, score;  // of the run
        std::string song = "b";
    };
    const Case cases[] = {{"end", "GameResult1", 5, 100},
                          {"end,skip,skip all", "GameResult1", 5, 100},
                          {"end,pause,resume,skip", "GameResult1", 5, 100},
                          {"end,die,revive,give up", "GameResult1", 5, 100},
                          {"end,home,skip", "ModeSelect4", 5, 100},
                          {"end,next,home,replay", "Game", 5, 0, "c"},
                          {"end,replay,next", "Game", 5, 0},
                          {"pause,home,resume", "ModeSelect4", 0, 0},
                          {"die,give up", "GameResult1", 0, 100},
                          {"die,end,give up,revive,next", "GameResult1", 0, 100},
                          {"die,replay,give up", "Game", 0, 0}};
    for (const auto& [pressed, scene, coins, score, song] : cases) {
        Open();
        AddAnimation(stage->listEndAnimation);
        PlayerSaveData::SetCoin(0);
        for (const std::string& name : Split(pressed, ',')) {
            const auto press = std::ranges::find(presses, name, [](auto& p) { return std::string(p.first); });
            for (int i = 0; i < 2; ++i) {
                if (play) press->second(*play);
                game.Step(3);
            }
        }
        const Ref<SilentPlay> old = play;
        Wait(2);
        EXPECT_FALSE(old) << pressed;
        EXPECT_EQ(Scenes::ActiveName(), scene) << pressed;
        EXPECT_EQ(PlayerSaveData::GetCoin(), coins) << pressed;
        EXPECT_EQ(level.currentScore, score) << pressed;
        EXPECT_EQ(level.GetCurrentSong()->id, song) << pressed;
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Endings, AreReported) {
    for (const char* name : {"end", "die", "home", "next"}) {  // who leaves has neither won nor lost
        Open();
        std::ranges::find(presses, name, [](auto& p) { return std::string(p.first); })->second(*play);
        Wait(2);
    }
    std::string reported;
    for (const std::string& line : Split(Files::ReadText((game.DataFolder() / "analytics.txt").string()), '\n')) {
        if (const auto found = line.find("progression"); found != line.npos) reported += line.substr(found) + "\n";
    }
    EXPECT_EQ(reported,
              "progression\tComplete\tFreePlay_song_index_1\t100\n"
              "progression\tFail\tFreePlay_song_index_1\t100\n");
}

// Of a lesson, say, that the player has skipped. Nothing plays on there.
TEST_F(Endings, LeadBackWhenTheNextSongIsGivenUp) {
    std::atomic<int> asked = 0;
    const WebServer server{[&](WebServer::Caller& caller) {
        ++asked;
        caller.WaitUntilGone();
    }};
    Song& next = *level.GetSong("c");
    next.isIncludeInBuild = false;
    next.songUrlCollection.songUrls = {{DifficultMode::normal, server.Url("/song")}};
    play->NextLevel();
    ASSERT_TRUE(game.StepUntil([&] { return asked == 1; }));
    Input::FeedKey("Escape", true);
    Input::FeedKey("Escape", false);
    Wait(2);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
    EXPECT_EQ(level.GetCurrentSong()->id, "b");
}

// The closing lines have just begun, and the phone takes the game away.
TEST_F(Endings, KeepAWonWeekForWhoClosesTheGameThen) {
    level.PrepareListSong(Catalogue({{"a", 0}, {"b", 0}, {"c", 1}}));
    for (const bool isTried : {true, false}) {
        Open();
        level.StartGame(GameMode::StoryMode, "b", isTried);
        AddAnimation(stage->listEndAnimation);
        PlayerSaveData::SetCoin(100);
        play->EndSong();
        const std::string disk = Files::ReadText((game.DataFolder() / "preferences.db").string());
        EXPECT_EQ(disk.find("WeekComplete-week0-StoryMode") != disk.npos, !isTried);
        EXPECT_EQ(PlayerSaveData::GetCoin(), 100 + 5 + 2 * 8);
        Wait(2);
        EXPECT_EQ(Scenes::ActiveName(), "GameResult1");
        EXPECT_EQ(PlayerSaveData::GetCoin(), 100 + 5 + 2 * 8) << "paid once";
        EXPECT_EQ(DataTransaction::Instance().coinBonus, 5);
        EXPECT_EQ(DataTransaction::Instance().weekCoinBonus, 2 * 8);
    }
}

TEST_F(Endings, ABoostIsForOnePlay) {
    for (const char* name : {"give up", "home", "replay", "next", "end"}) {
        Open();
        ActiveBoosts::isHealthBoost = true;
        if (name != std::string("end")) Lose();
        std::ranges::find(presses, name, [](auto& p) { return std::string(p.first); })->second(*play);
        Wait(1);
        EXPECT_FALSE(ActiveBoosts::isHealthBoost) << name;
    }
}

TEST_F(Endings, LeadBackToAnEventUnlessTheModeEndsIt) {
    game.Write("scenes/halloween.xml", "<scene/>");
    for (const auto& [mode, scene] : {std::pair(GameMode::FreePlay, "halloween"), {GameMode::Food, "ModeSelect4"}}) {
        Open();
        level.gameMode = mode;
        level.eventId = "halloween";
        play->GoToHome();
        Wait(1);
        EXPECT_EQ(Scenes::ActiveName(), scene);
        EXPECT_EQ(level.eventId.empty(), mode == GameMode::Food);
    }
}

TEST_F(Endings, AreSilentOnceThePlayerHasLeft) {
    AddAnimation(stage->listEndAnimation);
    stage->musicInst = std::make_shared<AudioClip>(std::vector<std::int16_t>(44100), 1, 44100);
    play->EndSong();
    Wait(0.2f);
    play->GoToHome();
    play->SkipAnimation();
    Wait(2);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
    EXPECT_FALSE(AudioManager2::Instance().IsPlayingBGM());
}

TEST_F(Endings, APlayStartsAgainThoughThePauseScreenIsClosedAtOnce) {
    Object& object = Object::Create("PauseScreen");
    object.SetActive(false);
    auto& screen = object.Add<PauseGameUI>();
    screen.panel = object;
    screen.textSong = object.Add<Text>();
    object.SetActive(true);
    play->PauseGame();
    screen.OnBtnReplayClick();
    object.SetActive(false);
    play->ResumeGame();
    const Ref<SilentPlay> old = play;
    Wait(1);
    EXPECT_FALSE(old);
    EXPECT_EQ(Scenes::ActiveName(), "Game");
}

TEST_F(Endings, ALostPlayCanBeRevivedTwice) {
    for (int revivals = 1; revivals <= GameConstants::MAX_REVIVALS; ++revivals) {
        Lose();
        EXPECT_FALSE(clock->isPlaying);
        play->Revival(revivals == 1);
        play->Revival(false);
        play->gameOver();
        EXPECT_EQ(level.numRevival, revivals);
        Wait(0.5f);
        EXPECT_TRUE(play->isPreparing());
        EXPECT_EQ(clock->time, 30 - 2 * revivals);
        EXPECT_EQ(play->health.unDyingUntilTime, clock->time + 3);
        play->health.DecreaseHP(1, 0);
        EXPECT_EQ(play->healthBar->PlayerShare(), revivals == 1 ? 0.5f : 1) << "nothing hurts until then";
    }
    Lose();
    EXPECT_EQ(Scenes::ActiveName(), "GameResult1");
}

TEST_F(Endings, ADeathRightAfterTheStartGoesBackToIt) {
    clock->currentSong = std::make_shared<Song>(Song{.startTime = 29});
    Lose();
    play->Revival(false);
    EXPECT_EQ(clock->time, 29);
}

TEST_F(Endings, ATutorialLeadsHome) {
    for (const bool isWon : {true, false}) {
        Open();
        PlayerSaveData::isTutorialPlay = true;
        isWon ? play->EndSong() : Lose();
        EXPECT_FALSE(PlayerSaveData::isTutorialPlay);
        Wait(0.5f);
        for (int i = 0; i < 9 && play; ++i) {
            play->SkipAnimation();
            game.Step();
        }
        Wait(0.5f);
        EXPECT_EQ(Scenes::ActiveName(), "Home");
    }
    Open();
    level.StartGame(GameMode::StoryMode, "a", false);
    play->songID = "tutorial";
    play->PreGameOver();
    EXPECT_TRUE(play->isPlaying()) << "its song can't be lost";
}

InGameDebugController& Makers() { return Object::Create("Makers").Add<InGameDebugController>(); }

TEST_F(Endings, MakersLeadToAnySongAndMode) {
    for (const char* scene : {"ShottingGame", "GameDownToUp", "GameTwoBopster", "GameLandscape"}) {
        game.Write(Format("scenes/{0}.xml", scene), "<scene/>");
    }
    const struct {
        Press press;
        std::string scene, song = "b";
    } cases[] = {
        {[](auto&) { Makers().DebugFreePlayGame(); }, "Game"},
        {[](auto&) { Makers().DebugShootingGame(); }, "ShottingGame"},
        {[](auto&) { Makers().DebugNoteUpGame(); }, "GameDownToUp"},
        {[](auto&) { Makers().DebugTwoBopsterGame(); }, "GameTwoBopster"},
        {[](auto&) { Makers().DebugLandscapeGame(); }, "GameLandscape"},
        {[](auto& p) { p.DebugNextGame(3); }, "Game", "d"},
        {[](auto& p) { p.DebugNextGame(4); }, "ModeSelect4"},
        {[](auto& p) { p.DebugNextGame(-1); }, "ModeSelect4"},
    };
    for (const auto& [press, scene, song] : cases) {
        Open();
        const Ref<SilentPlay> old = play;
        play->songID = "b";
        press(*play);
        Wait(2);
        EXPECT_FALSE(old);
        EXPECT_EQ(Scenes::ActiveName(), scene);
        EXPECT_EQ(level.GetCurrentSong()->id, song) << scene;
    }
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Endings, MakersGetOtherSingersAndTheUsualOnesInTurn) {
    auto& singers = SelectedCharacterResource::Instance();
    const std::string usual = singers.Boyfriend()->resource->Id();
    int others = 0;
    for (int press = 0; press < 4; ++press) {  // the first may end what another test has begun
        Makers().DebugChangeCharacter();
        Wait(1);
        others += singers.Boyfriend()->resource->Id() != usual;
    }
    EXPECT_THAT(others, testing::AllOf(testing::Ge(1), testing::Le(2)))
        << "once in a while, it is the usual one's turn";
    EXPECT_EQ(Scenes::ActiveName(), "Game");
}

TEST_F(Endings, TellOnceOfTheDelayOfWirelessHeadphones) {
    ServiceSettings::Set("device.bluetooth", "true");
    for (const bool isTold : {true, false}) {
        Open();
        level.isSwapCharacter = true;  // who has beaten the heroine needs to know it, too
        play->EndSong();
        Wait(0.2f);
        EXPECT_EQ(Scenes::Find<RecommendAdjustLatencyDialog>() != nullptr, isTold);
    }
}

}  // namespace
