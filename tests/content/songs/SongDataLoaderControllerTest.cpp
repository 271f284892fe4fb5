#include "content/songs/SongDataLoaderController.h"

#include "content/LevelController.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "engine/storage/Files.h"
#include "tests/Game.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr const char* newSongs = R"(<SongData><listSong><item id="lumi"/><item id="moon"/></listSong></SongData>)";

// The bundle of a catalogue.
std::string BundleOf(const std::string& catalogue) { return Packed({{"SongData.asset.xml", catalogue}}); }

// A Home scene for which a newer catalogue is wanted, once the remote values have come.
struct CloudSongs : testing::Test {
    CloudSongs() {
        level.songData = builtIn;
        Object::Create("RemoteConfig").Add<RemoteConfig>();
        GameConstants::IS_CALL_API_REQUEST = GameConstants::DOWNLOAD_CLOUD_SONG_DATA = 1;
        game.Open("Home");
        loader = Scenes::Find<SongDataLoaderController>();
        loader->defaultSongData = loader->defaultSongDataAds = builtIn;
    }

    void StartFrom(const std::string& url, bool haveValuesCome = true) {
        builtIn->cloudSongDataUrl = url;
        RemoteConfig::ins->isLoad = haveValuesCome;
        RemoteConfig::ins->onRemoteConfigLoad.Raise();
    }
    void LoadFrom(const std::string& url) {
        StartFrom(url);
        ASSERT_TRUE(game.StepUntil([this] { return loader->isDownloadedSongData; }));
    }
    std::vector<std::string> Ids() const {
        std::vector<std::string> ids;
        for (const Song& song : level.songData->listSong) ids.push_back(song.id);
        return ids;
    }

    Game game{{{"scenes/Home.xml", R"(<scene><object name="Loader"><SongDataLoaderController/></object></scene>)"},
               {"scenes/Next.xml", "<scene/>"}}};
    LevelController& level = Object::Create("Level").Add<LevelController>();
    const Shared<SongData> builtIn = std::make_shared<SongData>();
    const std::string file = SongData::AbsoluteCachedSongDataAssetPath();
    IPlayerDataStore& store = ServiceRegistry::Instance().UserDataStorage();
    Ref<SongDataLoaderController> loader;
};

TEST_F(CloudSongs, ReplaceTheBuiltInOnes) {
    std::atomic<int> requests = 0;
    const WebServer server({{"/songs", [&, answer = AnswerWith(BundleOf(newSongs))](WebServer::Caller& caller) {
                                 ++requests;
                                 caller.Send(answer);
                             }}});
    LoadFrom(server.Url("/songs"));
    EXPECT_THAT(Ids(), ElementsAre("lumi", "moon"));
    EXPECT_FALSE(SongData::IsExpired());
    EXPECT_THAT(game.problems, IsEmpty());

    const Shared<SongData> newer = level.songData;
    LoadFrom(server.Url("/songs"));
    EXPECT_EQ(level.songData, newer) << "the next visit has nothing to do";

    level.songData = builtIn;
    LoadFrom(server.Url("/songs"));
    EXPECT_THAT(Ids(), ElementsAre("lumi", "moon"));
    EXPECT_EQ(requests, 1) << "the file is still fresh";
}

TEST_F(CloudSongs, ThatAreNoneLeaveTheBuiltInOnes) {
    const std::string whole = BundleOf(newSongs);
    const std::pair<std::string, std::string> answers[] = {
        {"no bundle", AnswerWith("<html>Log in</html>")},
        {"half a bundle", AnswerWith(whole.substr(0, whole.size() / 2))},
        {"half an answer", AnswerWith(whole).substr(0, AnswerWith(whole).size() - 20)},
        {"nothing", AnswerWith("")},
        {"an error page", AnswerWith("Gone", "404 Not Found")},
        {"no songs", AnswerWith(BundleOf("<SongData/>"))},
        {"a cut file", AnswerWith(BundleOf("<SongData><listSong>"))},
        {"another asset", AnswerWith(BundleOf("<Sprite/>"))},
        {"another name", AnswerWith(Packed({{"Songs.xml", newSongs}}))},
    };
    for (const auto& [what, answer] : answers) {
        SCOPED_TRACE(what);
        const WebServer server({{"/songs", Says(answer)}});
        LoadFrom(server.Url("/songs"));
        EXPECT_TRUE(level.songData == builtIn);
        EXPECT_FALSE(Files::Exists(file)) << "so that the next start tries again";
        EXPECT_TRUE(SongData::IsExpired());
    }
}

TEST_F(CloudSongs, ServeAgainWhenNoNewerOnesCome) {
    const WebServer server({{"/login", Gives("<html>Log in</html>")}});
    Files::Write(file, BundleOf(newSongs));
    store.SetSongDataCacheTime({2020, 1, 1});
    for (const std::string& url : {std::string("http://127.0.0.1:1/songs"), server.Url("/login")}) {
        level.songData = builtIn;
        LoadFrom(url);
        EXPECT_THAT(Ids(), ElementsAre("lumi", "moon")) << url;
        EXPECT_TRUE(SongData::IsExpired()) << "the next start asks again";
    }
}

// Old ones serve at once, and newer ones when they are there: at this title, or else at the next.
TEST_F(CloudSongs, AreThereBeforeNewerOnes) {
    constexpr const char* newerSongs = R"(<SongData><listSong><item id="nova"/></listSong></SongData>)";
    for (const bool isTitleLeft : {false, true}) {
        SCOPED_TRACE(isTitleLeft);
        std::promise<void> mayAnswer;
        const WebServer server({{"/songs", [&, answer = AnswerWith(BundleOf(newerSongs))](WebServer::Caller& caller) {
                                     mayAnswer.get_future().wait();
                                     caller.Send(answer);
                                 }}});
        Files::Write(file, BundleOf(newSongs));
        store.SetSongDataCacheTime({2020, 1, 1});
        level.songData = builtIn;
        StartFrom(server.Url("/songs"));
        game.Step();
        EXPECT_TRUE(loader->isDownloadedSongData) << "nobody waits for the server";
        EXPECT_THAT(Ids(), ElementsAre("lumi", "moon"));
        if (isTitleLeft) game.Open("Next");
        mayAnswer.set_value();
        EXPECT_TRUE(game.StepUntil([] { return !SongData::IsExpired(); }));
        if (isTitleLeft) {
            EXPECT_THAT(Ids(), ElementsAre("lumi", "moon"));
            game.Open("Home");
            loader = Scenes::Find<SongDataLoaderController>();
            loader->defaultSongData = builtIn;
            LoadFrom(server.Url("/songs"));
        }
        EXPECT_THAT(Ids(), ElementsAre("nova"));
    }
}

// A silent network has no remote values either: those of the last run count until they come.
TEST_F(CloudSongs, AreThereBeforeTheRemoteValues) {
    std::atomic<int> requests = 0;
    const WebServer server({{"/songs", [&](WebServer::Caller& caller) {
                                 ++requests;
                                 caller.Send(AnswerWith("Gone", "404 Not Found"));
                             }}});
    Files::Write(file, BundleOf(newSongs));
    StartFrom(server.Url("/songs"), false);
    game.Step(5);
    EXPECT_TRUE(loader->isDownloadedSongData) << "nobody waits for the server";
    EXPECT_THAT(Ids(), ElementsAre("lumi", "moon"));
    EXPECT_EQ(requests, 0) << "the songs may have moved";

    StartFrom(server.Url("/songs"));
    EXPECT_TRUE(game.StepUntil([&] { return requests > 0; }));
    EXPECT_THAT(Ids(), ElementsAre("lumi", "moon"));

    GameConstants::DOWNLOAD_CLOUD_SONG_DATA = 0;
    StartFrom(server.Url("/songs"));
    game.Step();
    EXPECT_EQ(level.songData, builtIn) << "their owner has taken them back";
}

TEST_F(CloudSongs, StayWhenNewerOnesAreNone) {
    const WebServer server({{"/songs", Gives(BundleOf("<SongData/>"))}});
    Files::Write(file, BundleOf(newSongs));
    LoadFrom(server.Url("/songs"));
    EXPECT_TRUE(game.StepUntil([this] { return !game.problems.empty(); }));
    EXPECT_THAT(Ids(), ElementsAre("lumi", "moon"));
    EXPECT_TRUE(Files::ReadText(file) == BundleOf(newSongs)) << "for the next start";
}

TEST_F(CloudSongs, ThatComeDuringASongWaitForTheNextTitle) {
    std::atomic<int> requests = 0;
    const WebServer server({{"/songs", [&, answer = AnswerWith(BundleOf(newSongs))](WebServer::Caller& caller) {
                                 ++requests;
                                 caller.Send(answer);
                             }}});
    StartFrom(server.Url("/songs"));
    game.Step();
    game.Open("Next");
    EXPECT_TRUE(game.StepUntil([] { return !SongData::IsExpired(); }));
    EXPECT_EQ(level.songData, builtIn);

    game.Open("Home");
    loader = Scenes::Find<SongDataLoaderController>();
    loader->defaultSongData = builtIn;
    LoadFrom(server.Url("/songs"));
    EXPECT_THAT(Ids(), ElementsAre("lumi", "moon"));
    EXPECT_EQ(requests, 1);
}

TEST_F(CloudSongs, CannotNameFilesElsewhere) {
    const WebServer server({{"/songs", Gives(BundleOf(R"(<SongData><listSong>
        <item id="../saves"/><item id="lumi" fileId="a/b"/><item id="moon" weekId=".."/><item/><item id="sol" weekId="w1"/>
        </listSong></SongData>)"))}});
    LoadFrom(server.Url("/songs"));
    EXPECT_THAT(Ids(), ElementsAre("sol"));
    EXPECT_EQ(game.problems.size(), 4);
}

TEST_F(CloudSongs, AreThereOnce) {
    const WebServer server({{"/songs", Gives(BundleOf(R"(<SongData><listSong>
        <item id="lumi"/><item id="moon"/><item id="lumi"/></listSong></SongData>)"))}});
    LoadFrom(server.Url("/songs"));
    EXPECT_THAT(Ids(), ElementsAre("lumi", "moon"));
    EXPECT_THAT(game.problems, ElementsAre(HasSubstr("twice")));
}

TEST_F(CloudSongs, ThatAreAdvertisedComeSecond) {
    const auto answer = [](const char* advertised) {
        return AnswerWith(Packed({{"catalogue/SongData.xml", newSongs}, {"SongDataAds.xml", advertised}}));
    };
    const std::string first = answer(R"(<SongData><listSong><item id="star"/></listSong></SongData>)");
    const std::string second = answer("<SongData><listSong/></SongData>");
    std::atomic<bool> isTakenBack = false;
    const WebServer server({{"/lists", [&](WebServer::Caller& caller) { caller.Send(isTakenBack ? second : first); }}});
    GameConstants::DOWNLOAD_CLOUD_SONG_DATA_ADS = 1;
    GameConstants::CLOUD_SONG_DATA_ADS_URL = server.Url("/lists");
    LoadFrom(server.Url("/lists"));
    EXPECT_THAT(Ids(), ElementsAre("lumi", "moon"));
    EXPECT_FALSE(loader->isDownloadedSongDataAds);
    EXPECT_TRUE(game.StepUntil([this] { return loader->isDownloadedSongDataAds; }));
    ASSERT_TRUE(level.songDataAds);
    EXPECT_EQ(level.songDataAds->listSong.at(0).id, "star");
    EXPECT_FALSE(SongData::IsSongDataAdsExpired());

    isTakenBack = true;
    GameConstants::SONG_DATA_ADS_CACHE_HOURS = -1;
    level.songDataAds = builtIn;  // as the next start has it
    LoadFrom(server.Url("/lists"));
    EXPECT_TRUE(game.StepUntil([this] { return level.songDataAds != builtIn && level.songDataAds->listSong.empty(); }));
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(CloudSongs, AreNotAskedForUnlessWanted) {
    Files::Write(file, "an old download");
    GameConstants::IS_CALL_API_REQUEST = 0;
    StartFrom("http://127.0.0.1:1/songs");
    game.Step();
    EXPECT_TRUE(loader->isDownloadedSongData && loader->isDownloadedSongDataAds);
    EXPECT_FALSE(loader->isStartDownloadSongData || loader->isStartDownloadSongDataAds);
    EXPECT_TRUE(Files::Exists(file));
}

}  // namespace
