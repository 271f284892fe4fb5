#include "content/loading/CloudBundleLoader.h"

#include <algorithm>
#include <atomic>
#include <chrono>

#include "content/delivery/AssetBundleCenter.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "tests/Game.h"
#include "tests/content/loading/Outcome.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Drummer : public Component {
public:
    Ref<Object> drum;
};
DESCRIBE(Drummer, BASE(Component) FIELDS(drum))

struct CloudBundles : testing::Test {
    // With the name of the drum, which is another template of the bundle.
    std::string Load(const std::string& url, const std::string& name) {
        return OutcomeOf(CloudBundleLoader(url, name).Load<Drummer>(), host, game,
                         [](const LoadedObjectResult& loaded) { return loaded.Get<Drummer>()->drum->name; });
    }

    Game game;
    Component& host = Object::Create("Host").Add<Drummer>();
    const std::string band = Packed({
        {"characters/ann.txt", "her story"},
        {"bands/ann/shadow.xml", R"(<object name="Shadow"><Drummer drum="/drums/gong"/></object>)"},
        {"chars/Ann.xml", R"(<object name="Ann"><Drummer drum="/drums/snare"/></object>)"},
        {"chars/mute.xml", R"(<object name="Mute"/>)"},
        {"drums/gong.xml", R"(<object name="Gong"/>)"},
        {"drums/snare.xml", R"(<object name="Snare"/>)"},
    });
};

TEST_F(CloudBundles, AreClosedOnceTheThingIsOut) {
    int sent = 0;
    WebServer server({{"/band", [&](WebServer::Caller& caller) {
                           ++sent;
                           Gives(band)(caller);
                       }}});
    const CloudBundleLoader loader(server.Url("/band"), "ann");
    EXPECT_FALSE(loader.IsAvailable());
    for (int time = 0; time < 2; ++time) {
        EXPECT_EQ(Load(server.Url("/band"), "ann"), "Snare");
        EXPECT_FALSE(AssetBundleCenter::Instance().bundleRecords.back().bundle);
    }
    EXPECT_EQ(sent, 1) << "the file is kept";
    EXPECT_TRUE(loader.IsAvailable());
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(CloudBundles, FailWithOneLine) {
    WebServer server({
        {"/band", Gives(band)},
        {"/large", Gives(band)},
        {"/page", Gives("<html>Welcome</html>")},
        {"/none", Gives("no such page", "404 Not Found")},
    });
    const struct {
        std::string path, name;
    } cases[] = {{"/band", "ben"}, {"/band", "mute"}, {"/page", "ann"}, {"/none", "ann"}};
    for (const auto& [path, name] : cases) {
        game.problems.clear();
        EXPECT_EQ(Load(server.Url(path), name), "failed") << path;
        EXPECT_THAT(game.problems, testing::Contains(HasSubstr("Couldn't load pack " + name))) << path;
    }
    EXPECT_EQ(OutcomeOf(CloudBundleLoader(server.Url("/large"), "ann", band.size() - 1).Load<Drummer>(), host, game,
                        [](const LoadedObjectResult&) { return std::string("loaded"); }),
              "failed")
        << "it is larger than it may be";
    EXPECT_EQ(Load("", "ann"), "failed");
    EXPECT_EQ(Load(server.Url("/band"), ""), "failed");
}

// As when its owner notices and corrects it. Until then, what was kept may still serve for something else.
TEST_F(CloudBundles, ThatLackTheThingAreFetchedAnew) {
    const std::string wrong = Packed({{"chars/ben.xml", R"(<object name="Ben"><Drummer drum="."/></object>)"}});
    const WebServer::Talk answers[] = {Gives(wrong), Gives("oops", "500 Oh"), Gives(band)};
    std::atomic<std::size_t> asked = 0;
    WebServer server({{"/band", [&](WebServer::Caller& caller) { answers[asked++](caller); }}});
    const auto load = [&] { return Format("{0}, asked {1}", Load(server.Url("/band"), "ann"), asked.load()); };
    EXPECT_EQ(Load(server.Url("/band"), "ben"), "Ben");
    EXPECT_EQ(load(), "failed, asked 2");
    EXPECT_EQ(Files::ReadText(Files::Path(Files::DownloadFolder(), "band")), wrong);
    EXPECT_EQ(load(), "Snare, asked 3");
    EXPECT_EQ(load(), "Snare, asked 3");
}

// Its owner has put another file there by mistake. Who has the thing keeps it.
TEST_F(CloudBundles, AreReplacedOnlyByThoseWithTheThing) {
    GameConstants::SONG_DATA_CACHE_HOURS = -1;  // each is too old at once
    const std::string wrong = Packed({{"chars/ben.xml", R"(<object name="Ben"/>)"}});
    std::atomic<int> asked = 0;
    WebServer server({{"/band", [&](WebServer::Caller& caller) { Gives(asked++ == 0 ? band : wrong)(caller); }}});
    EXPECT_EQ(Load(server.Url("/band"), "ann"), "Snare");
    EXPECT_EQ(Load(server.Url("/band"), "ann"), "Snare");
    EXPECT_TRUE(game.StepUntil([&] { return !game.problems.empty(); })) << "nothing says that a newer one is wrong";
    EXPECT_EQ(Load(server.Url("/band"), "ann"), "Snare");
}

// A song may stand still meanwhile, and need more from there.
TEST_F(CloudBundles, AreNotWaitedForWhenNothingComes) {
    WebServer server({
        {"/silent", SaysNothing()},
        {"/falls-silent",
         [&](WebServer::Caller& caller) {
             caller.Send(AnswerWith(band).substr(0, 200));
             caller.WaitUntilGone();
         }},
    });
    std::vector<Routine> loads;
    for (const char* path : {"/silent", "/falls-silent"}) {
        loads.push_back(host.StartRoutine(CloudBundleLoader(server.Url(path), "ann").Load<Drummer>()));
    }
    const auto start = std::chrono::steady_clock::now();
    EXPECT_TRUE(game.StepUntil([&] { return std::ranges::all_of(loads, &Routine::IsDone); }));
    for (const char* singer : {"ann", "ben", "cleo"}) EXPECT_EQ(Load(server.Url("/silent"), singer), "failed");
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(9));
}

TEST_F(CloudBundles, AreNotWaitedForOnceNobodyWantsThem) {
    std::atomic<bool> isAsked = false, isGone = false;
    WebServer server({{"/slow", [&](WebServer::Caller& caller) {
                           isAsked = true;
                           caller.WaitUntilGone();
                           isGone = true;
                       }}});
    const Routine load = host.StartRoutine(CloudBundleLoader(server.Url("/slow"), "ann").Load<Drummer>());
    EXPECT_TRUE(game.StepUntil([&] { return isAsked.load(); }));
    EXPECT_FALSE(load.IsDone());
    host.StopRoutine(load);
    EXPECT_TRUE(game.StepUntil([&] { return isGone.load(); }));
}

}  // namespace
