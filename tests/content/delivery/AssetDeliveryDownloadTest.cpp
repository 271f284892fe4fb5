#include "content/delivery/AssetDeliveryDownload.h"

#include "content/LevelController.h"
#include "content/delivery/AssetBundleCenter.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/services/ServiceSettings.h"
#include "tests/Game.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"
#include "ui/SceneLoading.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::string Stage(const std::string& name) { return "<object name=\"" + name + "\"/>"; }

class Stages : public testing::Test {
protected:
    Stages() { game.Open("Menu"); }

    static Shared<Song> InPack(const std::string& id, const std::string& week) {
        return std::make_shared<Song>(Song{.id = id, .weekId = week, .isIncludeInBuild = false});
    }
    static Shared<Song> Online(const std::string& id, std::vector<SongUrl> urls) {
        const auto song = InPack(id, "week1");
        song->songUrlCollection.songUrls = std::move(urls);
        return song;
    }
    static void WritePack(const std::string& name, const World::Files& files) {
        Files::Write(Files::Path(Files::DataFolder(), "packs/" + name), Packed(files));
    }

    // What a screen does: it asks for the stage, and looks as soon as the routine has ended.
    Routine Ask(Shared<Song> song, std::string& stage) {
        co_yield delivery.CheckAndDownloadMap(song, true, true);
        stage = delivery.IsLoaded(*song) ? NameOfMap(*song) : "failed";
    }
    std::string Get(Shared<Song> song) {
        std::string stage;
        const Routine asking = level.StartRoutine(Ask(song, stage));
        EXPECT_TRUE(game.StepUntil([&] { return asking.IsDone(); }));
        return stage;
    }
    // The same for a play.
    std::string Play(Shared<Song> song, DifficultMode difficulty = DifficultMode::normal) {
        level.gameDifficultMode = difficulty;
        delivery.UnloadAllCurrentAssets();
        const Routine loading = level.StartRoutine(delivery.LoadMapForPlay(song));
        EXPECT_TRUE(game.StepUntil([&] { return loading.IsDone(); }));
        return NameOfMap(*song);
    }
    std::string NameOfMap(const Song& song) const {
        const auto map = delivery.GetMap(song);
        return map ? map->Root().name : "none";
    }

    Game game{{{"scenes/Menu.xml", "<scene/>"},
               {"scenes/Game.xml", "<scene/>"},
               {"maps/overture.xml", Stage("Overture")},
               {"maps/overture-hard.xml", Stage("Hard overture")},
               {"secret.xml", Stage("Secret")}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    AssetDeliveryDownload& delivery = AssetDeliveryDownload::Instance();
};

TEST_F(Stages, ThatComeWithTheGameMayDifferByDifficulty) {
    const std::pair<DifficultMode, std::string> cases[] = {{DifficultMode::easy, "Overture"},
                                                           {DifficultMode::normal, "Overture"},
                                                           {DifficultMode::hard, "Hard overture"},
                                                           {DifficultMode::hell, "Hard overture"}};
    for (const auto& [difficulty, name] : cases) {
        level.gameDifficultMode = difficulty;
        EXPECT_EQ(Get(std::make_shared<Song>(Song{.id = "overture"})), name);
    }
    for (const char* id : {"", "../secret", "none"}) EXPECT_EQ(NameOfMap(Song{.id = id}), "none") << id;
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Stages, OfAWeekComeInOnePack) {
    WritePack("week1", {{"maps/lumi.xml", Stage("Lumi")}, {"maps/zoe.xml", Stage("Zoe")}, {"intro.xml", Stage("I")}});
    ServiceSettings::Set("pack.loadTime", "0.5");
    const auto lumi = InPack("lumi", "week1"), zoe = InPack("zoe", "week1");
    EXPECT_TRUE(delivery.IsDownloaded(*lumi));
    EXPECT_FALSE(delivery.IsLoaded(*lumi));
    std::string stage;
    level.StartRoutine(Ask(lumi, stage));
    game.Step(3, 0.1f);
    EXPECT_EQ(SceneLoading::Instance().loadingText->text, "Downloading data...60%");
    EXPECT_FALSE(delivery.IsPackLoadDone());
    game.Step(4, 0.1f);
    EXPECT_EQ(stage, "Lumi");
    EXPECT_TRUE(delivery.GetMapAssetFromBunlde("intro"));

    std::filesystem::remove_all(Files::DataFolder() + "/packs");
    EXPECT_EQ(Get(zoe), "Zoe") << "the pack is open already";
    delivery.UnloadAllCurrentAssets();
    EXPECT_FALSE(delivery.IsLoaded(*zoe));
    EXPECT_FALSE(delivery.GetMapAssetFromBunlde("intro"));
    EXPECT_EQ(Get(zoe), "failed");
    EXPECT_THAT(game.problems, ElementsAre("Couldn't load pack week1 : NoSuchPack"));
}

TEST_F(Stages, AskedForAtOnceAreThereForEveryoneWhoWaits) {
    WritePack("week1", {{"maps/lumi.xml", Stage("Lumi")}, {"maps/zoe.xml", Stage("Zoe")}});
    WritePack("week2", {{"maps/mika.xml", Stage("Mika")}});
    ServiceSettings::Set("pack.loadTime", "1");
    std::string lumi, zoe, mika, none;
    level.StartRoutine(Ask(InPack("lumi", "week1"), lumi));
    level.StartRoutine(Ask(InPack("mika", "week2"), mika));
    level.StartRoutine(Ask(InPack("none", "week3"), none));
    level.StartRoutine(Ask(InPack("zoe", "week1"), zoe));
    game.Step(13, 0.1f);
    EXPECT_THAT((std::vector{lumi, zoe, mika, none}), ElementsAre("Lumi", "Zoe", "", "")) << "a pack comes once";
    game.Step(26, 0.1f);
    EXPECT_THAT((std::vector{mika, none}), ElementsAre("Mika", "failed"));
}

// As when the player taps a song while another one of its week is downloaded for later.
TEST_F(Stages, OfOnePackAreAllLoadedWithIt) {
    WritePack("week1", {{"maps/lumi.xml", Stage("Lumi")}, {"maps/zoe.xml", Stage("Zoe")}});
    const auto lumi = InPack("lumi", "week1"), zoe = InPack("zoe", "week1");
    level.StartRoutine(delivery.DownloadMap(zoe, true, {}, {}, {}));
    level.StartRoutine(delivery.CheckAndDownloadMap(lumi, true, true));
    game.Step(5);
    EXPECT_TRUE(delivery.IsLoaded(*lumi));
    EXPECT_TRUE(delivery.IsLoaded(*zoe));
    EXPECT_FALSE(delivery.IsLoaded(*InPack("mika", "week1"))) << "which it lacks";
}

TEST_F(Stages, AreDownloadedOnceForTheQueueAndForThePlay) {
    const std::string answer = AnswerWith(Packed({{"maps/lumi.xml", Stage("Lumi")}}));
    std::atomic<int> requests = 0;
    std::atomic<bool> mayEnd = false;
    WebServer server({{"/lumi", [&](WebServer::Caller& caller) {
                           ++requests;
                           caller.Send(answer.substr(0, answer.size() - 9));
                           while (!mayEnd) std::this_thread::sleep_for(std::chrono::milliseconds(1));
                           caller.Send(answer.substr(answer.size() - 9));
                       }}});
    const auto lumi = Online("lumi", {{DifficultMode::normal, server.Url("/lumi")}});
    const auto downloadForLater = [&](const Action& onSuccess, const std::function<void(float)>& onProgress) {
        return level.StartRoutine(delivery.DownloadMap(lumi, true, onSuccess, {}, onProgress));
    };
    float progress = 0;
    const Routine first = downloadForLater({}, [&](float now) { progress = now; });
    EXPECT_TRUE(game.StepUntil([&] { return progress > 0; }));
    bool hasCome = false;
    downloadForLater([&] { hasCome = true; }, {});
    std::string stage;
    level.StartRoutine(Ask(lumi, stage));
    game.Step(5);
    EXPECT_THAT(SceneLoading::Instance().loadingText->text, testing::EndsWith(Format("...{0}%", int(progress * 100))));
    level.StopRoutine(first);
    game.Step(5);
    mayEnd = true;
    EXPECT_TRUE(game.StepUntil([&] { return hasCome && !stage.empty(); }));
    EXPECT_EQ(stage, "Lumi");
    EXPECT_EQ(requests, 1);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Stages, StayOpenWhenAPackComesDuringTheirSong) {
    WebServer server({{"/lumi", Gives(Packed({{"maps/lumi.xml", Stage("Lumi")}}))}});
    WritePack("week2", {{"maps/mika.xml", Stage("Mika")}});
    ServiceSettings::Set("pack.loadTime", "20");
    bool hasCome = false;
    delivery.LoadPack(InPack("mika", "week2"), [&] { hasCome = true; }, {}, true, true);
    EXPECT_EQ(Get(Online("lumi", {{DifficultMode::normal, server.Url("/lumi")}})), "Lumi");
    EXPECT_FALSE(hasCome);
    game.Step(210, 0.1f);
    EXPECT_TRUE(hasCome);
    EXPECT_TRUE(AssetBundleCenter::Instance().bundleRecords.front().bundle);
}

TEST_F(Stages, AreNotLoadedOverMobileDataWhenThePlayerRefuses) {
    WritePack("week1", {{"maps/lumi.xml", Stage("Lumi")}});
    ServiceSettings::Set("pack.mobileData", "Denied");
    EXPECT_EQ(Get(InPack("lumi", "week1")), "failed");
    EXPECT_THAT(game.problems, ElementsAre("Couldn't load pack week1 : Canceled"));
    ServiceSettings::Set("pack.mobileData", "Accepted");
    EXPECT_EQ(Get(InPack("lumi", "week1")), "Lumi") << "another try asks again";
}

TEST_F(Stages, AreDownloadedForEachDifficultyThatHasItsOwn) {
    WebServer server({{"/normal", Gives(Packed({{"maps/lumi.xml", Stage("Lumi")}}))},
                      {"/hard", Gives(Packed({{"maps/lumi-hard.xml", Stage("Hard Lumi")}}))}});
    const auto lumi = Online("lumi", {{DifficultMode::normal, server.Url("/normal")},
                                      {DifficultMode::hard, server.Url("/hard")},
                                      {DifficultMode::hell, server.Url("/missing")}});
    const auto get = [&](DifficultMode difficulty) {
        level.gameDifficultMode = difficulty;
        return Get(lumi);
    };
    EXPECT_EQ(get(DifficultMode::hard), "Hard Lumi");
    EXPECT_FALSE(delivery.IsDownloaded(*lumi)) << "for normal, which the player has chosen";
    EXPECT_EQ(get(DifficultMode::normal), "Lumi");
    EXPECT_TRUE(delivery.IsDownloaded(*lumi));
    EXPECT_EQ(get(DifficultMode::easy), "Lumi");
    EXPECT_THAT(game.problems, IsEmpty());
    EXPECT_EQ(get(DifficultMode::hell), "failed") << "the stage of another difficulty is none";
}

TEST_F(Stages, AreThereForWhatThePlayerHasChosenWhateverWasPlayedLast) {
    const auto lumi = Online("lumi", {{DifficultMode::hard, "http://a/hard"}});  // the pack has the others
    level.chosenDifficulty = DifficultMode::hard;
    Files::Write(lumi->GetLocalAssetPath(DifficultMode::hard), "stage");
    for (const auto played : {DifficultMode::hard, DifficultMode::easy}) {
        level.gameDifficultMode = played;
        EXPECT_TRUE(delivery.IsDownloaded(*lumi));
    }
}

TEST_F(Stages, ComeInThePackWhenTheirDownloadFails) {
    bool isLoggedIn = false;
    const std::string bundle = Packed({{"maps/lumi.xml", Stage("Lumi")}});
    WebServer server({{"/lumi", [&](WebServer::Caller& caller) {
                           Gives(isLoggedIn ? bundle : "<html>Please log in to this network</html>")(caller);
                       }}});
    const auto lumi = Online("lumi", {{DifficultMode::normal, server.Url("/lumi")}});
    EXPECT_EQ(Get(lumi), "failed");
    EXPECT_FALSE(delivery.IsDownloaded(*lumi)) << "what is no bundle is not kept";
    WritePack("week1", {{"maps/lumi.xml", Stage("Lumi of the pack")}});
    EXPECT_EQ(Get(lumi), "Lumi of the pack");
    isLoggedIn = true;
    EXPECT_EQ(Get(lumi), "Lumi");
}

TEST_F(Stages, AreDownloadedAgainWhenTheirFileIsOfNoUse) {
    std::string answer = Packed({{"maps/zoe.xml", Stage("Zoe")}});
    const std::string right = Packed({{"maps/lumi.xml", Stage("Lumi")}});
    WebServer server({{"/lumi", [&](WebServer::Caller& caller) { Gives(answer)(caller); }}});
    const auto lumi = Online("lumi", {{DifficultMode::normal, server.Url("/lumi")}});
    EXPECT_EQ(Get(lumi), "failed") << "the server has sent the stage of another song";
    answer = right;
    EXPECT_EQ(Get(lumi), "Lumi");
    delivery.UnloadAllCurrentAssets();
    Files::Write(lumi->GetLocalAssetPath(DifficultMode::normal), "damaged");
    EXPECT_EQ(Get(lumi), "Lumi");
}

TEST_F(Stages, ThatAreOldServeOnceMoreWhileNewerOnesCome) {
    std::atomic<int> requests = 0;
    const auto gives = [&](const char* map, const std::string& name) {
        return [&requests, answer = AnswerWith(Packed({{map, Stage(name)}}))](WebServer::Caller& caller) {
            ++requests;
            caller.Send(answer);
        };
    };
    WebServer server({{"/normal", gives("maps/lumi.xml", "Newer Lumi")},
                      {"/hard", gives("maps/lumi-hard.xml", "Newer hard Lumi")},
                      {"/easy", gives("maps/lumi-easy.xml", "Easy Lumi")}});
    const auto lumi = Online("lumi", {{DifficultMode::easy, server.Url("/easy")},
                                      {DifficultMode::normal, server.Url("/normal")},
                                      {DifficultMode::hard, server.Url("/hard")}});
    for (const char* time : {"", "01/31/2020 12:00"}) {  // earlier versions of the game noted none
        SCOPED_TRACE(time);
        requests = 0;
        Preferences::SetText("SongAssetKey_lumi", time);
        Files::Write(Files::DataFolder() + "/bundles/lumi",
                     Packed({{"maps/lumi.xml", Stage("Old Lumi")}, {"later.xml", Stage("Later")}}));
        Files::Write(Files::DataFolder() + "/bundles/lumi-hard",
                     Packed({{"maps/lumi-hard.xml", Stage("Old hard Lumi")}}));
        EXPECT_EQ(Play(lumi), "Old Lumi");
        EXPECT_TRUE(game.StepUntil([&] { return !lumi->IsAssetExpired(); }));
        EXPECT_EQ(NameOfMap(*lumi), "Old Lumi") << "it is played";
        EXPECT_TRUE(delivery.GetMapAssetFromBunlde("later")) << "the old file can still be read";
        EXPECT_EQ(Play(lumi), "Newer Lumi");
        EXPECT_EQ(Play(lumi, DifficultMode::hard), "Newer hard Lumi");
        game.Step(20);
        EXPECT_EQ(requests, 2) << "for those that were there, once";
        delivery.UnloadAllCurrentAssets();
    }
    Preferences::SetText("SongAssetKey_lumi", "01/31/2020 12:00");
    EXPECT_EQ(Get(lumi), "Newer hard Lumi");
    game.Step(20);
    EXPECT_EQ(requests, 2) << "it isn't played yet";

    level.gameDifficultMode = DifficultMode::easy;
    EXPECT_EQ(Get(lumi), "Easy Lumi");
    EXPECT_TRUE(lumi->IsAssetExpired()) << "the others are still old";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Stages, GiveWayOnlyToNewerOnesOfTheirSong) {
    const std::string old = Packed({{"maps/lumi.xml", Stage("Old Lumi")}});
    const std::pair<const char*, std::string> answers[] = {
        {"a login page", AnswerWith("<html>Please log in</html>")},
        {"an error page", AnswerWith(Packed({{"maps/lumi.xml", Stage("Gone")}}), "404 Not Found")},
        {"another song", AnswerWith(Packed({{"maps/lumina.xml", Stage("Lumina")}}))},
        {"only sounds", AnswerWith(Packed({{"Level/lumi.ogg", "la"}}))},
        {"half of it", AnswerWith(old).substr(0, AnswerWith(old).size() - 9)},
    };
    for (const auto& [what, answer] : answers) {
        SCOPED_TRACE(what);
        std::atomic<int> requests = 0;
        WebServer server([&](WebServer::Caller& caller) {
            ++requests;
            caller.Send(answer);
        });
        const auto lumi = Online("lumi", {{DifficultMode::normal, server.Url("/lumi")}});
        const std::string file = lumi->GetLocalAssetPath(DifficultMode::normal);
        Files::Write(file, old);
        game.problems.clear();
        EXPECT_EQ(Play(lumi), "Old Lumi");
        EXPECT_TRUE(game.StepUntil([&] { return !game.problems.empty(); }));
        game.Step(20);
        EXPECT_EQ(requests, 1) << "the next play tries again";
        EXPECT_TRUE(Files::ReadText(file) == old);
        EXPECT_TRUE(lumi->IsAssetExpired());
    }
}

TEST_F(Stages, ThatNobodyCanLoadAreAskedForAtOnce) {
    WebServer server({{"/lumi", Gives(Packed({{"maps/lumi.xml", Stage("Lumi")}}))}});
    const auto lumi = Online("lumi", {{DifficultMode::normal, server.Url("/lumi")}});
    Files::Write(lumi->GetLocalAssetPath(DifficultMode::normal), Packed({{"maps/lumi.xml", "<object"}}));
    ServiceRegistry::Instance().UserDataStorage().SetSongAssetTime("lumi", Date::Now());
    EXPECT_EQ(Play(lumi), "none");
    EXPECT_TRUE(game.StepUntil([&] { return !lumi->IsAssetExpired(); }));
    EXPECT_EQ(Play(lumi), "Lumi");
}

// Since its release, a catalogue has sent the player to a server for them.
TEST_F(Stages, OfTheGameServeUntilTheirCorrectionIsThere) {
    std::optional<WebServer> server;
    server.emplace(std::map<std::string, WebServer::Talk>{{"/silent", SaysNothing()}});
    const int port = server->Port();
    const std::pair<DifficultMode, std::string> stages[] = {{DifficultMode::normal, "Overture"},
                                                            {DifficultMode::hard, "Hard overture"}};
    for (const auto& [difficulty, name] : stages) {
        for (const auto corrected : {DifficultMode::normal, DifficultMode::hard}) {
            const auto overture = Online("overture", {{corrected, server->Url("/silent")}});
            level.gameDifficultMode = difficulty;
            std::string stage;
            level.StartRoutine(Ask(overture, stage));
            game.Step(2);
            EXPECT_EQ(stage, name) << "nobody waits for a server";
            EXPECT_TRUE(delivery.IsDownloaded(*overture));
        }
    }
    const auto overture = Online("overture", {{DifficultMode::normal, server->Url("/corrected")}});
    server.reset();
    EXPECT_EQ(Play(overture), "Overture");
    EXPECT_TRUE(game.StepUntil([&] { return !game.problems.empty(); })) << "there is no network";
    game.Step(5);

    server.emplace(Gives(Packed({{"maps/overture.xml", Stage("Corrected overture")}})), port);
    EXPECT_EQ(Play(overture), "Overture");
    EXPECT_TRUE(game.StepUntil([&] { return !overture->IsAssetExpired(); }));
    EXPECT_EQ(Play(overture), "Corrected overture");
    EXPECT_EQ(Play(overture, DifficultMode::hard), "Corrected overture") << "it is newer than the hard one of the game";
}

TEST_F(Stages, AreLoadedAgainAfterTheirSceneHasClosedThem) {
    WebServer server({{"/lumi", Gives(Packed({{"maps/lumi.xml", Stage("Lumi")}}))}});
    const auto lumi = Online("lumi", {{DifficultMode::normal, server.Url("/lumi")}});
    EXPECT_EQ(Get(lumi), "Lumi");
    for (const char* scene : {"Game", "Menu", "Game"}) game.Open(scene);
    EXPECT_EQ(NameOfMap(*lumi), "none");
    EXPECT_EQ(Get(lumi), "Lumi");
}

// As the download queue asks for them.
TEST_F(Stages, CanBeDownloadedForLater) {
    WebServer server({{"/lumi", Gives(Packed({{"maps/lumi.xml", Stage("Lumi")}}))}, {"/broken", Gives("oops")}});
    WritePack("week1", {{"maps/zoe.xml", Stage("Zoe")}});
    level.gameDifficultMode = DifficultMode::hard;  // of the play that runs meanwhile
    const auto url = [&](const char* path) {
        return std::vector<SongUrl>{{DifficultMode::normal, server.Url(path)},
                                    {DifficultMode::hard, server.Url("/missing")}};
    };
    const struct {
        Shared<Song> song;
        bool works;
    } cases[] = {
        {Online("lumi", url("/lumi")), true},  {InPack("none", "week2"), false},
        {InPack("zoe", "week1"), true},        {Online("zoe", url("/missing")), true},
        {Online("zoe", url("/broken")), true}, {std::make_shared<Song>(Song{.id = "overture"}), true},
    };
    for (const auto& [song, works] : cases) {
        int succeeded = 0, failed = 0;
        const Routine download =
            level.StartRoutine(delivery.DownloadMap(song, true, [&] { ++succeeded; }, [&] { ++failed; }, {}));
        game.StepUntil([&] { return download.IsDone(); });
        EXPECT_EQ(succeeded, works) << song->id << " " << song->AssetUrl();
        EXPECT_EQ(failed, !works) << song->id << " " << song->AssetUrl();
    }
    const auto isOpen = [](const LoadedBundleRecord& record) { return bool(record.bundle); };
    EXPECT_TRUE(std::ranges::none_of(AssetBundleCenter::Instance().bundleRecords, isOpen)) << "nobody plays it yet";

    const auto lumi = cases[0].song;
    level.gameDifficultMode = DifficultMode::normal;
    EXPECT_EQ(Get(lumi), "Lumi");
    level.StartRoutine(delivery.DownloadMap(lumi, true, {}, {}, {}));
    EXPECT_EQ(NameOfMap(*lumi), "Lumi") << "it is played now";
}

TEST_F(Stages, CanComeFromTheInstallation) {
    delivery.useLocalTestBundles = true;
    const auto lumi = InPack("lumi", "week1");
    EXPECT_EQ(Get(lumi), "failed");
    EXPECT_THAT(game.problems, testing::Contains(HasSubstr("TEST_GAME : Error loading asset bundle : jar:file:///")));
    game.Write("week1", Packed({{"maps/lumi.xml", Stage("Lumi")}}));
    EXPECT_FALSE(delivery.IsDownloaded(*lumi));
    EXPECT_EQ(Get(lumi), "Lumi");
    EXPECT_TRUE(delivery.IsDownloaded(*lumi));
}

}  // namespace
