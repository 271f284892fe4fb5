#include "content/delivery/ApplicationClient.h"

#include <atomic>
#include <future>

#include "content/delivery/AssetBundleCenter.h"
#include "content/profile/AssetCacheTimeStore.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"

using namespace game;
using testing::HasSubstr;

namespace {

class Downloads : public testing::Test {
protected:
    // Runs a download to its end, and returns what it yields there, or the message of its error.
    template <class Outcome>
    std::optional<Outcome> OutcomeOf(Routine download) {
        std::optional<Outcome> outcome;
        error.clear();
        const auto watch = [](Routine download, std::optional<Outcome>& outcome, std::string& error) -> Routine {
            while (download.Advance()) {
                if (const auto* found = download.Current<Outcome>()) outcome = *found;
                if (const auto* found = download.Current<WebError>()) error = found->message;
                co_yield download.Current();
            }
        };
        const Routine watching = ApplicationClient::Instance().StartRoutine(watch(download, outcome, error));
        EXPECT_TRUE(game.StepUntil([&] { return watching.IsDone(); }));
        return outcome;
    }
    std::string PathOf(const std::string& name) { return Files::Path(Files::DownloadFolder(), name); }

    Game game{{{"scenes/Menu.xml", "<scene/>"}, {"scenes/Game.xml", "<scene/>"}}};
    std::string error;
};

TEST_F(Downloads, KeepOnlyWholeFiles) {
    const std::string stage = Packed({{"maps/lumi.xml", "<object/>"}});
    WebServer server({
        {"/whole", Gives(stage)},
        {"/login", Gives("<html>Please log in to this network</html>")},
        {"/missing", Gives("<html>no such page</html>", "404 Not Found")},
        {"/fails", Gives("oops", "500 Oh")},
        {"/half", Says("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf")},
        {"/empty", Gives("")},
    });
    Files::Write(PathOf("file"), "no folder");
    const struct {
        std::string url, path;
        bool works;
    } cases[] = {
        {server.Url("/whole"), PathOf("new/folder/stage"), true},
        {server.Url("/login"), PathOf("stage"), false},
        {server.Url("/missing"), PathOf("stage"), false},
        {server.Url("/fails"), PathOf("stage"), false},
        {server.Url("/half"), PathOf("stage"), false},
        {server.Url("/empty"), PathOf("stage"), false},
        {"http://127.0.0.1:1/", PathOf("stage"), false},
        {server.Url("/whole"), PathOf("file/stage"), false},
        {server.Url("/whole"), "", false},
        {"no address", PathOf("stage"), false},
    };
    CloudAssetClient& client = ApplicationClient::Instance().AssetClient();
    for (const auto& [url, path, works] : cases) {
        SCOPED_TRACE(url + " to " + path);
        const auto response = OutcomeOf<WebResponse>(client.Download(url, path, true));
        EXPECT_EQ(response && response->text == stage, works);
        EXPECT_EQ(error.empty(), works);
        EXPECT_EQ(Files::Exists(path), works);

        int succeeded = 0, failed = 0;
        client.Download(url, path, [&] { ++succeeded; }, [&] { ++failed; }, {}, false);
        game.StepUntil([&] { return succeeded + failed > 0; });
        EXPECT_EQ(succeeded, works);
        EXPECT_EQ(failed, !works);
    }
    Files::Write(PathOf("stage"), "an older one");
    EXPECT_FALSE(OutcomeOf<WebResponse>(client.Download(server.Url("/login"), PathOf("stage"), false)));
    EXPECT_EQ(Files::ReadText(PathOf("stage")), "an older one");
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(Files::DownloadFolder())) {
        files.push_back(file.path().filename());
    }
    EXPECT_THAT(files, testing::UnorderedElementsAre("file", "new", "stage")) << "nothing half is left";
}

TEST_F(Downloads, KeepTheSecretsOfAddressesOutOfTheLog) {
    WebServer server(
        {{"/lumi", Gives(Packed({{"a.txt", "a"}}))}, {"/empty", Gives("")}, {"/fails", Gives("x", "500 X")}});
    CachedFileLoader& loader = ApplicationClient::Instance().FileDownloaderClient();
    for (const char* path : {"/lumi", "/empty", "/fails"}) {
        const std::string url = server.Url(path) + "?token=secret";
        OutcomeOf<DownloaderSuccess>(loader.Download(url, true));
        loader.Delete(url);
    }
    EXPECT_THAT(Log::Recent(), testing::AllOf(HasSubstr("/lumi"), testing::Not(HasSubstr("secret"))));
}

TEST_F(Downloads, ReplaceAFileOnlyWhenTheyAreAskedTo) {
    int sent = 0;
    const std::string bundle = Packed({{"a.txt", "new"}});
    WebServer server({{"/stage", [&](WebServer::Caller& caller) {
                           ++sent;
                           Gives(bundle)(caller);
                       }}});
    Files::Write(PathOf("stage"), "old");
    CloudAssetClient& client = ApplicationClient::Instance().AssetClient();
    EXPECT_EQ(OutcomeOf<WebResponse>(client.Download(server.Url("/stage"), PathOf("stage"), true))->text, "old");
    EXPECT_EQ(sent, 0);
    EXPECT_EQ(OutcomeOf<WebResponse>(client.Download(server.Url("/stage"), PathOf("stage"), false))->text, bundle);
    EXPECT_EQ(Files::ReadText(PathOf("stage")), bundle);

    Files::Write(PathOf("stage"), "");
    EXPECT_EQ(OutcomeOf<WebResponse>(client.Download(server.Url("/stage"), PathOf("stage"), true))->text, bundle)
        << "an empty file is none";
}

TEST_F(Downloads, GoOnWhenTheSceneChanges) {
    std::promise<void> sceneHasChanged;
    const std::string bundle = Packed({{"a.txt", "a"}});
    WebServer server({{"/stage", [&](WebServer::Caller& caller) {
                           sceneHasChanged.get_future().wait();
                           Gives(bundle)(caller);
                       }}});
    game.Open("Menu");
    bool isDone = false;
    ApplicationClient::Instance().AssetClient().Download(
        server.Url("/stage"), PathOf("stage"), [&] { isDone = true; }, {}, {}, true);
    game.Open("Game");
    sceneHasChanged.set_value();
    EXPECT_TRUE(game.StepUntil([&] { return isDone; }));
}

TEST_F(Downloads, OfBundlesAreKept) {
    std::atomic<int> sent = 0;
    const std::string bytes = Packed({{"chars/lumi.txt", "Lumi"}});
    const WebServer::Talk talk = [&](WebServer::Caller& caller) {
        ++sent;
        Gives(bytes)(caller);
    };
    WebServer server({{"/a%20b/lumi", talk}});
    const std::string url = server.Url("/a%20b/lumi") + "?version=2";
    CachedFileLoader& loader = ApplicationClient::Instance().FileDownloaderClient();
    const auto download = [&](bool allowToCache) {
        const auto success = OutcomeOf<DownloaderSuccess>(loader.Download(url, allowToCache));
        EXPECT_EQ(success->bundle->Load<TextAsset>("lumi")->text, "Lumi");
    };
    EXPECT_FALSE(loader.IsCached(url, true));
    download(true);
    EXPECT_TRUE(loader.IsCached(url, true));
    EXPECT_FALSE(loader.IsCached(url, false));
    EXPECT_TRUE(Files::Exists(PathOf("a%20b/lumi")));
    download(true);
    EXPECT_EQ(sent, 1);
    download(false);
    EXPECT_EQ(sent, 2);

    EXPECT_TRUE(loader.Delete(url));
    EXPECT_FALSE(loader.IsCached(url, true));
    EXPECT_FALSE(loader.Delete(url)) << "there is none any more";
    EXPECT_FALSE(loader.Delete("no address"));
    EXPECT_TRUE(loader.Delete(""));
}

TEST_F(Downloads, ThatAreOldServeWhileANewerOneComes) {
    const std::string older = Packed({{"lumi.txt", "older"}}), newer = Packed({{"lumi.txt", "newer"}});
    const WebServer::Talk answers[] = {Gives(older), SaysNothing(), Gives("", "500 Oh"), Gives(newer)};
    std::atomic<std::size_t> asked = 0;
    WebServer server({{"/lumi", [&](WebServer::Caller& caller) { answers[asked++](caller); }}});
    CachedFileLoader& loader = ApplicationClient::Instance().FileDownloaderClient();
    const auto load = [&, url = server.Url("/lumi")] {
        const Ref<Bundle> bundle = OutcomeOf<DownloaderSuccess>(loader.Download(url, true))->bundle;
        const std::string text = bundle->Load<TextAsset>("lumi")->text;
        bundle->Unload(true);
        return text;
    };
    EXPECT_EQ(load(), "older");
    const Date threeDaysAgo = Date::UtcNow().After(-3 * 24 * 60 * 60);
    ServiceRegistry::Instance().CachedAssetStorage().SetCacheTime(threeDaysAgo, server.Url("/lumi"));
    for (std::size_t times = 2; times <= std::size(answers); ++times) {
        EXPECT_EQ(load(), "older");
        EXPECT_TRUE(game.StepUntil([&] { return asked == times; }));
    }
    EXPECT_TRUE(game.StepUntil([&] { return Files::ReadText(PathOf("lumi")) == newer; }));
    EXPECT_EQ(load(), "newer");
    game.Step(10);
    EXPECT_EQ(asked, std::size(answers)) << "it is fresh";
}

TEST_F(Downloads, ThatAreNoBundlesAreNotKept) {
    const std::string bytes = Packed({{"chars/lumi.txt", "Lumi"}});
    bool isLoggedIn = false;
    WebServer server({{"/lumi", [&](WebServer::Caller& caller) {
                           Gives(isLoggedIn ? bytes : "<html>Please log in to this network</html>")(caller);
                       }}});
    const std::string url = server.Url("/lumi");
    CachedFileLoader& loader = ApplicationClient::Instance().FileDownloaderClient();
    EXPECT_FALSE(OutcomeOf<DownloaderSuccess>(loader.Download(url, true)));
    EXPECT_THAT(error, HasSubstr("no bundle"));
    EXPECT_FALSE(loader.IsCached(url, true));
    isLoggedIn = true;
    EXPECT_TRUE(OutcomeOf<DownloaderSuccess>(loader.Download(url, true)));

    for (const auto& bundle : AssetBundleCenter::Instance().bundleRecords) bundle.bundle->Unload(true);
    Files::Write(PathOf("lumi"), bytes.substr(0, bytes.size() / 2));
    EXPECT_TRUE(OutcomeOf<DownloaderSuccess>(loader.Download(url, true))) << "a damaged file is downloaded again";
}

TEST_F(Downloads, StayInTheirFolder) {
    const std::string bytes = Packed({{"a.txt", "a"}});
    Files::Write(Files::DataFolder() + "/settings", "mine");
    WebServer server({{"/settings", Gives(bytes)}, {"/%2e%2e/settings", Gives(bytes)}, {"/", Gives(bytes)}});
    CachedFileLoader& loader = ApplicationClient::Instance().FileDownloaderClient();
    for (const char* path : {"/../settings", "/%2e%2e/settings", "/"}) {
        OutcomeOf<DownloaderSuccess>(loader.Download(server.Url(path), true));
        loader.Delete(server.Url(path));
        EXPECT_EQ(Files::ReadText(Files::DataFolder() + "/settings"), "mine") << path;
    }
}

}  // namespace
