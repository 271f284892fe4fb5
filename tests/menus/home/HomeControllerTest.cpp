#include "menus/home/HomeController.h"

#include "content/LevelController.h"
#include "content/profile/AssetCacheTimeStore.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "content/songs/SongDataLoaderController.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "menus/home/ExitGamePopup.h"
#include "menus/home/ModeSelectController.h"
#include "online/AdsManager.h"
#include "online/AppOpenAdsManager.h"
#include "tests/Game.h"
#include "tests/engine/web/WebServer.h"
#include "ui/SceneLoading.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Menus : public testing::Test {
protected:
    Menus() { Object::Create("Level").Add<LevelController>().allSongs = {std::make_shared<Song>("first-steps")}; }

    static bool IsCovered() { return Scenes::Find<SceneLoading>()->bg->IsActive(); }
    void OpenHome() {
        game.Open("Home");
        game.Step(30);
    }

    Game game{{{"scenes/Home.xml",
                R"(<scene><object name="Controller"><HomeController/><SongDataLoaderController/></object></scene>)"},
               {"scenes/ModeSelect4.xml", R"(<scene><object name="Controller">
                   <ModeSelectController gCharacterButton="Character"/><object name="Character"/></object></scene>)"},
               {"scenes/Game.xml", "<scene/>"}},
              World::Assets::OfTheGameButScenes};
};

TEST_F(Menus, LeadToEachOther) {
    PlayerSaveData::SetNumberTimePlayGame(2);
    game.Open("Home");
    game.Step();
    EXPECT_TRUE(IsCovered());
    for (int round = 0; round < 2; ++round) {
        game.Step(30);
        EXPECT_FALSE(IsCovered());
        Scenes::Find<HomeController>()->EnterGame();
        Scenes::Find<HomeController>()->EnterGame();
        game.Step(2);
        EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4") << "at once: it was ready";
        EXPECT_EQ(LevelController::ins->gameMode, GameMode::StoryMode);
        ModeSelectController::ins->OnClickHome();
        game.Step(10);
        EXPECT_EQ(Scenes::ActiveName(), "Home");
    }
    EXPECT_EQ(PlayerSaveData::GetNumberTimePlayGame(), 3) << "the start of the game counts, not the visit";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Menus, LeadIntoASongAtTheFirstStart) {
    GameConstants::TUTORIAL_SONG_ID = "first";
    LevelController::ins->UpdateListSong();
    OpenHome();
    EXPECT_TRUE(PlayerSaveData::isTutorialPlay);
    LevelController::ins->chosenDifficulty = DifficultMode::easy;  // by a default that came late
    Scenes::Find<HomeController>()->EnterGame();
    game.Step(2);
    EXPECT_EQ(Scenes::ActiveName(), "Game");
    EXPECT_EQ(LevelController::ins->gameDifficultMode, DifficultMode::easy);
    OpenHome();
    EXPECT_FALSE(PlayerSaveData::isTutorialPlay) << "it was left, and the next song counts";
    Scenes::Find<HomeController>()->EnterGame();
    game.Step(2);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4") << "only once";
}

TEST_F(Menus, LeadToTheModesWhenTheFirstSongHasNoScene) {
    std::filesystem::remove(game.DataFolder().parent_path() / "assets/scenes/Game.xml");
    OpenHome();
    EXPECT_FALSE(IsCovered());
    Scenes::Find<HomeController>()->EnterGame();
    game.Step(30);
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
}

TEST_F(Menus, WaitForNewSongs) {
    const auto comeHome = [this](bool isStart) {
        PlayerSaveData::isFirstHomeEntry = isStart;
        SceneLoading::Instance().StartLoading();
        OpenHome();
    };
    PlayerSaveData::SetNumberTimePlayGame(2);
    comeHome(true);
    EXPECT_FALSE(IsCovered()) << "the game asks no server for songs";
    GameConstants::IS_CALL_API_REQUEST = 1;
    comeHome(true);
    EXPECT_TRUE(IsCovered());
    Scenes::Find<SongDataLoaderController>()->isDownloadedSongData = true;
    game.Step(30);
    EXPECT_FALSE(IsCovered());
    comeHome(true);
    EXPECT_TRUE(IsCovered());
    game.Step(12, 1);
    EXPECT_FALSE(IsCovered()) << "not for ever";
    comeHome(false);
    EXPECT_FALSE(IsCovered()) << "once a run is enough";
}

// For the first song already, and for who has no network: what is known of the last run is enough.
TEST_F(Menus, AskForTheLooksOfAllKinds) {
    Object::Create("RemoteConfig").Add<RemoteConfig>();
    std::atomic<int> asked = 0;
    WebServer server([&](WebServer::Caller&) { ++asked; });
    for (std::string* list : {&GameConstants::RESOURCE_MANAGER_BUNDLE_URL, &GameConstants::HEALTH_BAR_COLLECTION_URL,
                              &GameConstants::NOTE_COLLECTION_URL, &GameConstants::TOUCH_EFFECT_COLLECTION_URL,
                              &GameConstants::COMBO_TEXT_COLLECTION_URL}) {
        *list = server.Url("/list");
    }
    OpenHome();
    EXPECT_TRUE(game.StepUntil([&] { return asked == 5; })) << asked;
}

// Starts the game for the fifth time, with an advert that is there after so many seconds.
class Greeting : public Menus {
protected:
    bool Comes(const char* afterSeconds) {
        PlayerSaveData::SetNumberTimePlayGame(4);
        PlayerSaveData::isFirstHomeEntry = true;
        ServiceSettings::Set("advert.AppOpen", "Close");
        ServiceSettings::Set("advert.loadTime", afterSeconds);
        Object::Create("AdsManager").Add<AdsManager>().Init(true);
        SceneLoading::Instance().StartLoading();
        game.Open("Home");
        game.Step(45);
        EXPECT_EQ(IsCovered(), std::stof(afterSeconds) > 0.75f) << "it waits for the advert";
        game.Step(120);
        EXPECT_FALSE(IsCovered()) << "but not for long";
        return AppOpenAdsManager::Instance().lastTimeShowAppOpenAd > 0;
    }
};

TEST_F(Greeting, ComesInTime) { EXPECT_TRUE(Comes("0.5")); }
TEST_F(Greeting, DisturbsNobodyWhoHasBegun) { EXPECT_FALSE(Comes("2")); }

TEST_F(Menus, DoNotWaitForAnAdvertThatCannotCome) {
    PlayerSaveData::SetNumberTimePlayGame(4);
    Object::Create("AdsManager").Add<AdsManager>().Init(true);
    SceneLoading::Instance().StartLoading();
    OpenHome();
    EXPECT_FALSE(IsCovered()) << "there is none";

    ServiceSettings::Set("advert.AppOpen", "Close");
    ServiceSettings::Set("advert.loadTime", "0.8");
    for (const bool hasPaidForNone : {false, true}) {
        Preferences::SetInt("remove_ads", hasPaidForNone);
        PlayerSaveData::isFirstHomeEntry = true;
        SceneLoading::Instance().StartLoading();
        OpenHome();
        EXPECT_EQ(IsCovered(), !hasPaidForNone);
        game.Step(60);
    }
}

TEST_F(Menus, TellTheirVersionOnce) {
    IPlayerDataStore& store = ServiceRegistry::Instance().UserDataStorage();
    IAssetCacheTimeStore& files = ServiceRegistry::Instance().CachedAssetStorage();
    store.SetSongDataCacheTime(Date::Now());
    GameConstants::NOTE_COLLECTION_URL = "http://127.0.0.1:9/notes";
    files.SetCacheTime(Date::UtcNow(), GameConstants::NOTE_COLLECTION_URL);
    OpenHome();
    EXPECT_TRUE(store.IsSongDataCacheExpired()) << "a new version has songs that the last download lacks";
    EXPECT_TRUE(files.IsCacheExpired(GameConstants::NOTE_COLLECTION_URL)) << "and notes";
    OpenHome();
    const std::string events = Files::ReadText((game.DataFolder() / "analytics.txt").string());
    const std::string event = "Application:Version:" + GameConstants::GAME_VERSION;
    EXPECT_THAT(events, HasSubstr(event));
    EXPECT_EQ(events.find(event), events.rfind(event));
}

TEST_F(Menus, AskBeforeTheGameEnds) {
    game.Write("scenes/Exit.xml", R"(<scene><object name="Exit">
        <ExitGamePopup btnYes="Yes" btnNo="No" gShow="Box"/>
        <object name="Box" active="false">
            <object name="Yes"><Button/></object><object name="No"><Button/></object>
        </object></object></scene>)");
    game.Open("Exit");
    ExitGamePopup& popup = *Scenes::Find<ExitGamePopup>();
    const auto press = [&] {
        Input::FeedKey("Escape", true);
        Input::FeedKey("Escape", false);
        game.Step(2);
    };
    press();
    press();
    EXPECT_TRUE(popup.gShow->IsActive());
    popup.btnNo->Click();
    EXPECT_FALSE(popup.gShow->IsActive());
    EXPECT_FALSE(Engine::IsQuitting());
    press();
    popup.btnYes->Click();
    EXPECT_TRUE(Engine::IsQuitting());
}

}  // namespace
