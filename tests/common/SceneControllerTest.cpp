#include "common/SceneController.h"

#include <sys/resource.h>

#include <csignal>
#include <fstream>
#include <future>

#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"
#include "online/AdsManager.h"
#include "tests/Game.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"
#include "ui/CommonPopup.h"
#include "ui/SceneLoading.h"
#include "ui/Toast.h"

using namespace game;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Menu : public SceneController {
public:
    int triggered = 0;

    using SceneController::currentSubScene;

    void Play(const Song& song, std::function<void(Shared<WayOut>)> then = {}) {
        if (const auto way = TakeWayOut()) {
            StartRoutine(PlaySongRoutine(std::make_shared<Song>(song), GameMode::StoryMode, DifficultMode::hard, false,
                                         way, then));
        }
    }
    void PlayNextWeekSong(const Song& song) {
        StartRoutine(PlayNextWeekSongRoutine(std::make_shared<Song>(song), GameMode::StoryMode, DifficultMode::hard,
                                             false, TakeWayOut()));
    }
};
DESCRIBE(Menu, BASE(SceneController))

class Count : public DoTrigger {
public:
    Ref<Menu> menu;
    void Trigger() override { ++menu->triggered; }
};
DESCRIBE(Count, BASE(DoTrigger) FIELDS(menu))

constexpr const char* menuScene = R"(<scene>
    <object name="Controller">
        <Menu listTrigger="Trigger" delayTimeBeforeLoading="0.2" subScenes="Story, Songs"/>
        <object name="Trigger"><Count menu="Controller"/></object>
    </object>
    <object name="Story" active="false"/><object name="Songs" active="false"/>
    <object template="ui/CommonPopup"/>
</scene>)";

const Song overture{.id = "overture"};
const Song faraway{.id = "faraway", .songName = "Far Away", .isIncludeInBuild = false};

class SceneChanges : public testing::Test {
protected:
    SceneChanges() {
        level.allSongs = {std::make_shared<Song>(overture), std::make_shared<Song>(faraway)};
        game.Open("Menu");
    }

    Menu& menu() { return *Scenes::Find<Menu>(); }
    static bool IsCovered() {
        const SceneLoading* overlay = Scenes::Find<SceneLoading>();
        return overlay && overlay->bg->IsActive();
    }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }
    void PrepareAdvert(const char* ending) {
        ServiceSettings::Set("advert.Interstitial", ending);
        GameConstants::INTERSTITIAL_INTERVAL_LONG = 0;
        Object::Create("Ads").Add<AdsManager>().Init(true);
        PlayerSaveData::SetNumberTimePlayGame(GameConstants::MIN_PLAYS_FOR_SCENE_ADS);
        game.Step(360);
    }

    Game game{{{"scenes/Menu.xml", menuScene},
               {"scenes/Home.xml", "<scene/>"},
               {"scenes/Game.xml", "<scene/>"},
               {"scenes/GameLandscape.xml", menuScene},
               {"scenes/Broken.xml", "<scene>"}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
};

TEST_F(SceneChanges, LeadToTheFirstSceneAskedForUnderTheOverlay) {
    Menu& first = menu();
    first.LoadScene("Game");
    first.LoadScene("Home");
    EXPECT_EQ(first.triggered, 1);
    game.Step(6);
    EXPECT_FALSE(IsCovered()) << "the scene's own way out is seen first";
    game.Step(9);
    EXPECT_TRUE(IsCovered());
    EXPECT_EQ(Scenes::ActiveName(), "Menu");
    Engine::Pause(true);
    Engine::Pause(false);
    Wait(0.1f);
    EXPECT_EQ(Scenes::ActiveName(), "Game");
    EXPECT_TRUE(IsCovered()) << "until the new scene is ready";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(SceneChanges, LeadOutOfAPausedPlay) {
    Time::SetScale(0);
    menu().LoadScene("Home");
    Wait(0.5f);
    EXPECT_EQ(Scenes::ActiveName(), "Home");
    SceneLoading::Instance().EndLoading();
    Wait(0.5f);
    EXPECT_FALSE(IsCovered());
}

TEST_F(SceneChanges, ThatCannotHappenLeaveTheOpenSceneAsItIs) {
    for (const std::string name : {"Nowhere", "Broken", ""}) {
        menu().LoadScene(name);
        menu().ChangeScene(name);
        Wait(0.5f);
        EXPECT_EQ(Scenes::ActiveName(), "Menu") << name;
        EXPECT_FALSE(IsCovered()) << name;
        EXPECT_EQ(Scenes::Find<Toast>()->toastText->text, "Failed");
    }
    menu().LoadScene("Game");
    Wait(0.5f);
    EXPECT_EQ(Scenes::ActiveName(), "Game") << "another try is free";
}

TEST_F(SceneChanges, CanStartAgainWhenTheirPanelWasClosedMeanwhile) {
    for (const int frames : {0, 15}) {  // before and after the loading overlay comes
        game.Open("Menu");
        menu().LoadScene("Game");
        game.Step(frames);
        EXPECT_EQ(IsCovered(), frames > 0);
        Object& panel = menu().object();
        panel.SetActive(false);
        Wait(0.5f);
        EXPECT_EQ(Scenes::ActiveName(), "Menu");
        EXPECT_FALSE(IsCovered());
        panel.SetActive(true);
        menu().LoadScene("Home");
        Wait(0.5f);
        EXPECT_EQ(Scenes::ActiveName(), "Home");
        SceneLoading::Instance().EndLoading();
        Wait(0.5f);
    }
}

TEST_F(SceneChanges, AreNotBlockedByASceneThatWasLoadedAhead) {
    Scenes::LoadInBackground("Game")->activate = false;
    game.Step(5);
    menu().ChangeScene("GameLandscape");
    game.Step(5);
    EXPECT_EQ(Scenes::ActiveName(), "GameLandscape");
    EXPECT_EQ(Screen::GetOrientation(), Orientation::LandscapeLeft);
    Scenes::LoadInBackground("Home")->activate = false;
    menu().LoadScene("Menu");
    Wait(0.5f);
    EXPECT_EQ(Scenes::ActiveName(), "Menu");
    EXPECT_EQ(Screen::GetOrientation(), Orientation::Portrait);
}

TEST_F(SceneChanges, WaitForTheAdvertBetweenTwoScenes) {
    PrepareAdvert("Ask");
    menu().LoadScene("Game");
    Wait(2);
    EXPECT_EQ(Scenes::ActiveName(), "Menu");
    Engine::Pause(true);
    Engine::Pause(false);
    Wait(2);
    EXPECT_EQ(Scenes::ActiveName(), "Menu");
    Input::FeedTouch(0, TouchPhase::Began, {360, 440});
    Input::FeedTouch(0, TouchPhase::Ended, {360, 440});
    game.Step(5);
    EXPECT_EQ(Scenes::ActiveName(), "Game");
}

TEST_F(SceneChanges, GoOnWithoutAnAdvert) {
    for (const char* ending : {"None", "Fail", "Close"}) {
        PrepareAdvert(ending);
        game.Open("Menu");
        menu().LoadScene("Game");
        Wait(0.5f);
        EXPECT_EQ(Scenes::ActiveName(), "Game") << ending;
    }
}

TEST_F(SceneChanges, ComeBackToThePanelThatWasOpen) {
    const auto openPanel = [&] {
        game.Open("Menu");
        game.Step();
        return menu().currentSubScene;
    };
    EXPECT_EQ(openPanel(), "");
    menu().OpenSubScreen("Songs");
    EXPECT_EQ(openPanel(), "Songs");
    EXPECT_TRUE(Scenes::FindObject("Songs"));
    EXPECT_FALSE(Scenes::FindObject("Story"));
    EXPECT_EQ(Preferences::GetText("MenusubScene"), "Songs");
    menu().OnCloseSubScreen();
    EXPECT_EQ(openPanel(), "");
    EXPECT_FALSE(Scenes::FindObject("Songs"));
}

TEST_F(SceneChanges, TellWhatAFullDiskMeans) {
    Wait(1);
    EXPECT_FALSE(Scenes::Find<Toast>()) << "all is well";
    std::filesystem::remove_all(game.DataFolder());
    std::ofstream(game.DataFolder()) << "no place for files";
    Preferences::SetInt("coins", 1);
    game.Open("Menu");
    Wait(0.1f);
    ASSERT_TRUE(Scenes::Find<Toast>());
    EXPECT_THAT(Scenes::Find<Toast>()->toastText->text, HasSubstr("isn't being saved"));
}

TEST_F(SceneChanges, TurnTheScreenForWidePlays) {
    const std::pair<const char*, Orientation> cases[] = {{"GameLandscape", Orientation::LandscapeLeft},
                                                         {"Game", Orientation::Portrait},
                                                         {"GameDownToUpLandscape", Orientation::LandscapeLeft},
                                                         {"LevelSelectLandscape", Orientation::Portrait}};
    for (const auto& [scene, orientation] : cases) {
        SceneController::SetScreenOrientation(scene);
        EXPECT_EQ(Screen::GetOrientation(), orientation) << scene;
    }
}

TEST_F(SceneChanges, BringASongIntoItsPlay) {
    level.weekScore = 500;
    menu().Play(overture);
    menu().Play(faraway);
    Wait(0.5f);
    EXPECT_EQ(Scenes::ActiveName(), "Game");
    EXPECT_EQ(level.gameMode, GameMode::StoryMode);
    EXPECT_EQ(level.gameDifficultMode, DifficultMode::hard);
    EXPECT_EQ(level.listSong[level.currentSongId]->id, "overture");
    EXPECT_EQ(level.weekScore, 0);

    game.Open("Menu");
    level.weekScore = 500;
    menu().PlayNextWeekSong(overture);
    Wait(0.5f);
    EXPECT_EQ(Scenes::ActiveName(), "Game");
    EXPECT_EQ(level.weekScore, 500) << "the week goes on";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(SceneChanges, BringASongIntoItsPlayOnceItsStageIsDownloaded) {
    const std::string stage = Packed({{"maps/faraway.xml", "<object/>"}}), answer = AnswerWith(stage);
    const std::size_t half = answer.size() - stage.size() / 2;
    std::promise<void> rest;
    WebServer server({{"/faraway", [&](WebServer::Caller& caller) {
                           caller.Send(answer.substr(0, half));
                           rest.get_future().wait();
                           caller.Send(answer.substr(half));
                       }}});
    Song song = faraway;
    song.songUrlCollection.songUrls = {{DifficultMode::normal, server.Url("/faraway")}};
    menu().Play(song);
    const Text& text = *SceneLoading::Instance().loadingText;
    EXPECT_TRUE(game.StepUntil([&] { return text.text == "Downloading\nFar Away...50%"; })) << text.text;
    EXPECT_TRUE(IsCovered());
    EXPECT_EQ(Scenes::ActiveName(), "Menu");
    rest.set_value();
    EXPECT_TRUE(game.StepUntil([&] { return Scenes::ActiveName() == "Game"; }));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(SceneChanges, CanBeGivenUpWhileAStageIsDownloaded) {
    std::atomic<int> came = 0, gone = 0;
    WebServer server({{"/faraway", [&](WebServer::Caller& caller) {
                           ++came;
                           caller.WaitUntilGone();
                           ++gone;
                       }}});
    Song song = faraway;
    song.songUrlCollection.songUrls = {{DifficultMode::normal, server.Url("/faraway")}};
    menu().Play(song);
    ASSERT_TRUE(game.StepUntil([&] { return came == 1; }));
    EXPECT_TRUE(IsCovered());
    Input::FeedKey("Escape", true);
    Wait(0.5f);
    EXPECT_FALSE(IsCovered());
    EXPECT_FALSE(CommonPopup::ins->container->IsActive()) << "nothing has failed";
    EXPECT_TRUE(game.StepUntil([&] { return gone == 1; })) << "nobody needs the rest";
    menu().Play(overture);
    Wait(1);
    EXPECT_EQ(Scenes::ActiveName(), "Game");
}

TEST_F(SceneChanges, CanLeaveThePlayToTheCaller) {
    Shared<WayOut> way;
    menu().Play(overture, [&](Shared<WayOut> taken) { way = taken; });
    Wait(1);
    EXPECT_EQ(Scenes::ActiveName(), "Menu");
    EXPECT_TRUE(IsCovered());
    menu().LoadScene("Home");
    way->Open("Game");
    Wait(0.5f);
    EXPECT_EQ(Scenes::ActiveName(), "Game");
}

TEST_F(SceneChanges, UncoverTheMenuWhenThereIsNoWayIntoThePlay) {
    menu().Play(overture, [](Shared<WayOut>) { throw std::runtime_error("no rules for this mode"); });
    Wait(1);
    EXPECT_EQ(Scenes::ActiveName(), "Menu");
    EXPECT_FALSE(IsCovered());
    std::filesystem::remove(game.DataFolder().parent_path() / "assets/scenes/Game.xml");
    menu().Play(overture);
    Wait(1);
    EXPECT_EQ(Scenes::ActiveName(), "Menu");
    EXPECT_FALSE(IsCovered());
}

TEST_F(SceneChanges, OfferTheWayHomeWhenASongCannotBeDownloaded) {
    GameConstants::COMMUNITY_LINK = "https://chat.example.org/duelody";
    game.Open("GameLandscape");
    SceneController::SetScreenOrientation("GameLandscape");
    menu().Play(faraway);
    Wait(1);
    EXPECT_FALSE(IsCovered());
    CommonPopup& popup = *CommonPopup::ins;
    ASSERT_TRUE(popup.container->IsActive());
    EXPECT_TRUE(popup.icon->object().IsActive());
    popup.button2->Click();
    EXPECT_TRUE(popup.container->IsActive()) << "a way to get help is no answer";
    popup.button1->Click();
    game.Step();
    EXPECT_EQ(Scenes::ActiveName(), "Home");
    EXPECT_EQ(Screen::GetOrientation(), Orientation::Portrait);

    game.Open("Game");
    SceneController::DownloadSongFailPopup(faraway);
    game.Step();
    EXPECT_EQ(Scenes::ActiveName(), "Home") << "a scene without a message box is left at once";
    EXPECT_EQ(Scenes::Find<Toast>()->toastText->text, "Download failed");
    EXPECT_THAT(Files::ReadText((game.DataFolder() / "analytics.txt").string()), HasSubstr("DownloadSongFail:faraway"));
}

TEST_F(SceneChanges, TellWhyASongCannotBeDownloaded) {
    const WebServer server({{"/faraway", Gives(Packed({{"maps/faraway.xml", std::string(200'000, ' ')}}))}});
    const struct {
        std::string url, contact, message;
        bool isAddressed;
    } cases[] = {
        {"http://127.0.0.1:1/", "", "check your internet connection.", false},
        {server.Url("/faraway"), "", "device full?", false},
        {"http://127.0.0.1:1/", "https://chat.example.org",
         "check your internet connection.\n\nContact us to ask for songs and features!", true},
    };
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    const rlimit small{100'000, usual.rlim_max};
    for (const auto& [url, contact, message, isAddressed] : cases) {
        GameConstants::COMMUNITY_LINK = contact;
        Song song = faraway;
        song.songUrlCollection.songUrls = {{DifficultMode::normal, url}};
        game.Open("Menu");
        menu().Play(song);
        setrlimit(RLIMIT_FSIZE, &small);
        const CommonPopup& popup = *CommonPopup::ins;
        EXPECT_TRUE(game.StepUntil([&] { return popup.container->IsActive(); }));
        setrlimit(RLIMIT_FSIZE, &usual);
        EXPECT_THAT(popup.messageText->text, testing::EndsWith(message));
        EXPECT_EQ(popup.button2->object().IsActive(), isAddressed);
    }
}

}  // namespace
